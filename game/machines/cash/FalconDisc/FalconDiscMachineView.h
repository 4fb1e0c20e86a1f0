#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/cash/FalconDisc/FalconDiscOrbs.h"

namespace Com::Velquor::Corvane::FalconDisc {

// In the free game, orbs stick to the reels. After its last spin a falcon takes them into a stack, and the "orb spins" follow: each pays
// the prize of one orb, which is coins, a multiplier or a lamp of a jackpot.
class FalconDiscMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

    bool RequestSpin() override;
    void StartSpin() override;
    void PreOnAllReelsStopped() override;
    void OnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType) override;

    void OnFreeGamesSequenceComplete() override;
    void OnAdditionalGamesSequenceComplete() override;

    // Whether the orb spins, in which each collected orb pays its prize, are being played or were just won.
    bool IsFeature() const { return Record()->FreeGameMode == FG_MODE_FEATURE; }
    bool IsFeatureTrigger() const { return Record()->IsFeatureTrigger; }

    // Animates the falcon of the base game or of the free game. If the animation is playing already, only `force` starts it again.
    void UpdateKeyArtAnimation(const std::string& name, bool loops = true, bool force = false);
    // The orb, the wild and the scatter, which are animated as they land.
    List<std::string> LandingSymbolIds() const;
    void SwitchLandingAnimatedSymbols(const std::string& name, bool loops);
    // Sets the trigger `name` on the orb that the reel shows in that cell, and on an orb that sticks over it.
    void TriggerOrbAnimation(int col, int row, std::string_view name);
    std::string UpdateJackpotMeter(std::string_view jackpot) { return jackpotMeters->LightNext(jackpot); }

private:
    Ptr<const FalconDiscSlotDataSTO> Record() const { return Data<FalconDiscSlotDataSTO>(); }
    List<Ref<FalconDiscReelView>> OrbReels() const;
    void ShowSky(bool isOfFreeGame);
    void ResumeFeature();

    std::string currentKeyArtAnimation, currentSymbolLandingAnimation;

    Ref<FalconDiscOrbsStackView> orbsStack;
    Ref<SkeletonAnimationControllerComponent> baseKeyArtSkeleton, featureKeyArtSkeleton;
    Ref<FalconDiscJackpotMetersView> jackpotMeters;
    Ref<Animator> baseBackgroundAnimator, featureBackgroundAnimator;

    FIELDS(FalconDiscMachineView, BaseSlotsMachineView, orbsStack, baseKeyArtSkeleton, featureKeyArtSkeleton, jackpotMeters,
           baseBackgroundAnimator, featureBackgroundAnimator)
};

}
