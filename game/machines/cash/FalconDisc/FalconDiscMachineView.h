#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/cash/FalconDisc/FalconDiscOrbs.h"
#include "game/slots/jackpots/JackpotRow.h"

namespace Com::Velquor::Corvane::FalconDisc {

// In its free spins orbs stick to the reels. Then the falcon takes them into a stack, and plays one of them in each further spin.
class FalconDiscMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

    bool RequestSpin() override;
    void StartSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void PreOnAllReelsStopped() override;
    void OnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType) override;

    void OnFreeGamesSequenceComplete() override;
    void OnAdditionalGamesSequenceComplete() override;
    void SwitchToStandardGame() override;

    // The free game in which the orbs are played.
    bool IsFeature() const { return Record()->FreeGameMode == FG_MODE_FEATURE; }
    bool IsFeatureTrigger() const { return Record()->IsFeatureTrigger; }

    // Plays the animation on the mode's falcon. One that plays already goes on, unless `force` starts it anew.
    void UpdateKeyArtAnimation(const std::string& name, bool loops = true, bool force = false);
    // The orb, the wild and the scatter, which share what they play as they land.
    List<std::string> LandingSymbolIds() const;
    void SwitchLandingAnimatedSymbols(const std::string& name, bool loops);
    // Sets the trigger on the orb in that cell of the reels, and on the one that sticks there.
    void TriggerOrbAnimation(int col, int row, std::string_view name);
    // Lights the next lamp, and answers the jackpot's name; empty for an unknown one.
    std::string UpdateJackpotMeter(std::string_view jackpot) { return jackpotMeters->LightNext(jackpot); }

private:
    Ptr<const FalconDiscSlotDataSTO> Record() const { return Data<FalconDiscSlotDataSTO>(); }
    List<Ref<FalconDiscReelView>> OrbReels() const;
    JackpotRow& Jackpots() const { return *Cast<JackpotRow>(ProgressivesView()); }
    void ShowSky(bool isOfFreeGame);
    void ResumeFeature();
    void EndAward();

    std::string currentKeyArtAnimation, currentSymbolLandingAnimation;

    Ref<FalconDiscOrbsStackView> orbsStack;
    Ref<SkeletonAnimationControllerComponent> baseKeyArtSkeleton, featureKeyArtSkeleton;
    Ref<FalconDiscJackpotMetersView> jackpotMeters;
    Ref<Animator> baseBackgroundAnimator, featureBackgroundAnimator;

    FIELDS(FalconDiscMachineView, BaseSlotsMachineView, orbsStack, baseKeyArtSkeleton, featureKeyArtSkeleton, jackpotMeters,
           baseBackgroundAnimator, featureBackgroundAnimator)
};

}
