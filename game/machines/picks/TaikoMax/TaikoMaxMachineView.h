#pragma once
#include "game/machines/kit/pick/JackpotPick.h"
#include "game/machines/picks/TaikoMax/TaikoMaxFreeGameSelectionView.h"
#include "game/machines/picks/TaikoMax/TaikoMaxLogic.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/ReelSets.h"

namespace Com::Velquor::Corvane::TaikoMax {

// Five reels in four heights, of which the player chooses one for the free game, and a pick for its jackpots. The jackpot is paid when
// the reels stop; the end of that spin is held back until the pick has shown it.
class TaikoMaxMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override;
    void Populate(Ref<BaseSlotsHomeView> homeView, Ref<IBaseGameLogicController> baseGame, Ref<IFreeGameLogicController> freeGame,
                  Ref<IBonusGameLogicController> bonusGame) override;
    int NumberOfReels() const override { return ReelCount; }
    int FreeGameModeIndex() const { return Modes().FreeGameModeIndex; }

    void StartSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void PreOnAllReelsStopped() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

    void ScheduleAutoSpin() override;
    void StartFreeGameSequence() override;
    void SwitchToStandardGame() override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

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
    void OnFeatureGameSequenceComplete();

    ReelSets layouts{*this};
    TimedCall featureStart;
    Delegate<void()> endSpin;

    Ref<JackpotPick> featureView;
    Ref<TaikoMaxFreeGameSelectionView> freeGameSelectionView;
    // For three to six rows.
    List<Ref<SceneObject>> machineLayouts, reelParents;
    // From the reply of a spin that wins a jackpot to the end of its pick.
    bool freezesMeters = true;

    FIELDS(TaikoMaxMachineView, BaseSlotsMachineView, featureView, freeGameSelectionView, machineLayouts, reelParents, freezesMeters)
};

}
