#pragma once
#include "game/machines/picks/TaikoMax/TaikoMaxFreeGameSelectionView.h"
#include "game/machines/picks/TaikoMax/TaikoMaxLogic.h"
#include "game/machines/picks/TaikoMax/TaikoMaxPick.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/ReelSets.h"

namespace Com::Velquor::Corvane::TaikoMax {

// Five reels in four heights, of which the player chooses one for the free game, and a pick for five jackpots. The jackpot is paid when
// the reels stop; the end of that spin is held back until the pick has shown it.
class TaikoMaxMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override;
    void Populate(Ref<BaseSlotsHomeView> homeView, Ref<IBaseGameLogicController> baseGame, Ref<IFreeGameLogicController> freeGame,
                  Ref<IBonusGameLogicController> bonusGame) override;
    int NumberOfReels() const override { return ReelCount; }
    int FreeGameModeIndex() const { return Modes().FreeGameModeIndex; }
    void ToggleMachineLayoutVisibility(bool isVisible) { baseMachineAnimator->SetBool("IsVisible", isVisible); }

    void StartSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void PreOnAllReelsStopped() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

    void ScheduleAutoSpin() override;
    void StartFreeGameSequence() override;
    void SwitchToStandardGame() override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

    // The pick's steps after its intro.
    void ShowFeatureView() { featureView->Appear(); }
    void OnFeatureGameSequenceComplete();

protected:
    void PopulateReels() override;
    void OnFreeGamePurchaseSuccess(Ptr<IRemoteService> service) override;

private:
    Ptr<TaikoMaxSlotDataSTO> Record() const { return Data<TaikoMaxSlotDataSTO>(); }
    TaikoMaxFreeGameLogicController& Modes() const { return *Cast<TaikoMaxFreeGameLogicController>(FreeGameLogicController()); }
    JackpotRow& Meters() const { return *Cast<JackpotRow>(ProgressivesView()); }

    // The mode, and with it the reels that turn and the window that is shown.
    void SetMachine(int mode);
    void OnFreeGameSelectionComplete(int mode);
    void StartFeatureGame();
    void EndFeatureGame();

    ReelSets layouts{*this};
    List<std::int64_t> previousProgressiveValues;
    TimedCall featureStart;
    Delegate<void()> endSpin;

    Ref<Animator> baseMachineAnimator;
    Ref<TaikoMaxFeatureView> featureView;
    Ref<BaseSlotGameUISequenceView> featureIntroSequenceView, featureOutroSequenceView;
    Ref<TaikoMaxFreeGameSelectionView> freeGameSelectionView;
    // For three to six rows.
    List<Ref<SceneObject>> machineLayouts, reelParents;

    FIELDS(TaikoMaxMachineView, BaseSlotsMachineView, baseMachineAnimator, featureView, featureIntroSequenceView, featureOutroSequenceView,
           freeGameSelectionView, machineLayouts, reelParents)
};

}
