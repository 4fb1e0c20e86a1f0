#pragma once
#include "game/machines/wheels/WheelMachineView.h"
#include "game/machines/wheels/potWheel/PotWheelView.h"
#include "game/slots/blocks/Lights.h"
#include "game/slots/sequences/SpoilsView.h"

namespace Com::Velquor::Corvane {

// A panel above the reels, shown in two of the free games. In these, the wheel's inner ring turns with each spin. The panel shows the
// number at which the ring has stopped, and what the free game has won so far.
class PotWheelPanel : public BaseViewComponent {
public:
    void Open(std::int64_t value, std::int64_t winnings);
    void ShowValue(std::int64_t value);
    void CountTo(std::int64_t winnings);
    void Toggle(bool isVisible);

private:
    Counter bonusWin;

    Ref<Animator> animator;
    Ref<Label> valueText, bonusWinText;

    FIELDS(PotWheelPanel, BaseViewComponent, animator, valueText, bonusWinText)
};

// A machine whose wheel has two rings. It wins coins or one of three free games, and turns without the player's press. The prize is already
// paid when the reels stop, but the spin's results are shown only after the wheel.
class PotWheelMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void StartSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void OnReelStopped(Ref<BaseReelView> reel) override;
    void OnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void OnAdditionalGamesSequenceComplete() override;
    void OnFreeGamesSequenceComplete() override;
    void SwitchToStandardGame() override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;
    std::string IncrementLoopId() const override { return OwnSetting("FreeGameIncrementLoopSoundId"); }

    PotWheelFeatureType Feature() const { return Record() ? Record()->FeatureTypeEnum() : PotWheelFeatureType::None; }
    bool DimmedDimableSymbols() const { return dimmedDimableSymbols; }
    // Lets the panel above the reels count the free game's sum up, together with the win meter.
    void CountBonusWin() const;

protected:
    // What differs between the machines with this wheel.
    struct Traits {
        PotWheelView::Rows wedges;
        PotWheelView::Sounds wheelSounds;
        std::string landingSound, superWheelLook;
    };
    template <class Row> static PotWheelView::Rows WedgesOf() {
        return GameEngine::GetVOList<Row>().Select([](const Ptr<Row>& row) -> Ptr<PotWheelWedgesInfoVO> { return row; });
    }
    virtual Traits CreateTraits() const = 0;
    virtual void SetMachineState(MachineStates) {}
    virtual void OnWheelSequenceComplete() {}

    Ptr<const PotWheelSlotDataSTO> Record() const { return Data<PotWheelSlotDataSTO>(); }
    // Turns the wheel, and then shows the spin's results. Returns false if the wheel lacks the wedges that the reply names.
    bool ShowWheel(bool isAnnounced);

private:
    bool IsFeatureSpecificInnerWheel() const;
    void HighlightSymbols(const char* symbolSetting, bool isOn);
    void SetMachineVisual(const std::string& trigger);
    void UpdateMachineVisual();
    void ToggleWheelLights(bool isResting);
    void ResetWheel();
    Routine TurnWheel(bool isAnnounced, Delegate<void()> showResults);
    void OnFeatureInnerWheelStopped();
    void StickPots(const std::string& cells);
    // The panel above the reels in the present free game, and the number to show on it. Empty in the free game that collects pots, which
    // has no such panel.
    std::pair<Ref<PotWheelPanel>, std::int64_t> Panel() const;

    Traits traits;
    Lights lights;
    Delegate<void()> stopReels;
    bool isInnerRingTurning = false, dimmedDimableSymbols = false;

    Ref<PotWheelView> wheelView;
    Ref<WheelMessageView> wheelIntroView;
    // Moves the wheel over the reels and away again. Its bool "IsForward" is true while the wheel is there.
    Ref<Animator> wheelStage;
    Ref<BaseSkeletonAnimationControllerComponent> wheelLightSkeleton, wheelSpokesSkeleton, wheelWedgeSelectionSkeleton;
    Ref<PotWheelPanel> wildXInfo, maxWheelInfo;
    Ref<SceneObject> swiftPotInfo;
    Ref<Label> potsText, prizeText;
    Ref<Animator> prizeAnimator;
    Ref<SpoilsView> prizeSpoils;
    Ref<Animator> machineBorderAnimator, machineBackgroundAnimator, reelBorderAnimator, reelBackgroundAnimator;
    List<Ref<Animator>> reelDividerAnimators, topLightSetAnimators;

    FIELDS(PotWheelMachineView, BaseSlotsMachineView, wheelView, wheelIntroView, wheelStage, wheelLightSkeleton, wheelSpokesSkeleton,
           wheelWedgeSelectionSkeleton, wildXInfo, maxWheelInfo, swiftPotInfo, potsText, prizeText, prizeAnimator, prizeSpoils,
           machineBorderAnimator, machineBackgroundAnimator, reelBorderAnimator, reelBackgroundAnimator, reelDividerAnimators,
           topLightSetAnimators)
};

// Shows the results of a spin. If pots have won in the free game, it says how many there are.
class PotWheelResultsRenderer : public WheelResultsRenderer {
protected:
    void ExecuteHighlightAllWinningSymbols() override;
    void ExecuteMatchesWins() override;
    const PotWheelMachineView& Machine() const { return *Cast<PotWheelMachineView>(parentMachineView); }

    FIELDS(PotWheelResultsRenderer, WheelResultsRenderer)
};

}
