#pragma once
#include "game/machines/wheels/WheelMachineView.h"
#include "game/machines/wheels/potWheel/PotWheelView.h"
#include "game/slots/blocks/Lights.h"

namespace Com::Velquor::Corvane {

// Above the reels in the free spins that turn the inner ring: one number of the feature, and what it has won.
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

// A machine whose wheel of two rings turns by itself and awards coins or one of three free games. The prize is paid when the reels stop;
// the results are held back until the wheel has shown it.
class PotWheelMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void StartSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void OnReelStopped(Ref<IReelView> reel) override;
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

protected:
    // What the siblings have of their own.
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
    // Called when the wheel has shown its prize.
    virtual void OnWheelSequenceComplete() {}

    Ptr<const PotWheelSlotDataSTO> Record() const { return Data<PotWheelSlotDataSTO>(); }
    // Holds the results back until the wheel has shown its prize. False, and logged, when the rings lack the record's wedges.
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
    // The info panel of the running free game, and the number on it. The pots' game has no panel.
    std::pair<Ref<PotWheelPanel>, std::int64_t> Panel() const;

    Traits traits;
    Lights lights;
    Delegate<void()> stopReels;
    bool isInnerRingTurning = false, dimmedDimableSymbols = false;

    Ref<PotWheelView> wheelView;
    Ref<WheelMessageView> wheelIntroView;
    // Has "IsForward" while the wheel has the screen.
    Ref<Animator> wheelStage;
    Ref<BaseSkeletonAnimationControllerComponent> wheelLightSkeleton, wheelSpokesSkeleton, wheelWedgeSelectionSkeleton;
    Ref<PotWheelPanel> wildXInfo, maxWheelInfo;
    Ref<SceneObject> swiftPotInfo;
    Ref<Label> potsText, prizeText;
    Ref<Animator> prizeAnimator;
    Ref<Animator> machineBorderAnimator, machineBackgroundAnimator, reelBorderAnimator, reelBackgroundAnimator;
    List<Ref<Animator>> reelDividerAnimators, topLightSetAnimators;

    FIELDS(PotWheelMachineView, BaseSlotsMachineView, wheelView, wheelIntroView, wheelStage, wheelLightSkeleton, wheelSpokesSkeleton,
           wheelWedgeSelectionSkeleton, wildXInfo, maxWheelInfo, swiftPotInfo, potsText, prizeText, prizeAnimator, machineBorderAnimator,
           machineBackgroundAnimator, reelBorderAnimator, reelBackgroundAnimator, reelDividerAnimators, topLightSetAnimators)
};

// Does not pause among the pale symbols of the pots' game.
class PotWheelResultsRenderer : public WheelResultsRenderer {
protected:
    void ExecuteHighlightAllWinningSymbols() override;
    const PotWheelMachineView& Machine() const { return *Cast<PotWheelMachineView>(parentMachineView); }

    FIELDS(PotWheelResultsRenderer, WheelResultsRenderer)
};

}
