#include "game/machines/picks/TaikoMax/TaikoMaxMachineView.h"

#include "game/machines/kit/SilenceReels.h"

namespace Com::Velquor::Corvane::TaikoMax {

COMPONENT(TaikoMaxMachineView)

namespace {

constexpr int NoMode = TaikoMaxFreeGameLogicController::NoMode;
constexpr int FeatureDelayMS = 1000;

}

bool TaikoMaxMachineView::IsValidComponent() {
    return machineLayouts.Count() == ModeCount && reelParents.Count() == ModeCount && Cast<JackpotRow>(ProgressivesView()) &&
           Base::IsValidComponent();
}

void TaikoMaxMachineView::Populate(Ref<BaseSlotsHomeView> homeView, Ref<IBaseGameLogicController> baseGame,
                                   Ref<IFreeGameLogicController> freeGame, Ref<IBonusGameLogicController> bonusGame) {
    Base::Populate(homeView, baseGame, freeGame, bonusGame);
    featureView->SetOwnerMachine(*this);
}

void TaikoMaxMachineView::PopulateReels() {
    layouts.AddGroups("Layout", *BaseGameLogicController(), reelParents, machineLayouts);
    SetMachine(NoMode);
}

void TaikoMaxMachineView::SetMachine(int mode) {
    Modes().FreeGameModeIndex = mode;
    const int layout = Modes().RowsOfMode(mode) - BaseRows;
    layouts.Use(Format("Layout{0}", machineLayouts.HasIndex(layout) ? layout : 0));
}

// The jackpot pick

void TaikoMaxMachineView::StartSpin() {
    if (IsInStandardGame()) {
        Modes().FreeGameModeIndex = NoMode;
        featureView->CachePreviousProgressives();
    }
    Base::StartSpin();
}

// A meter that fell back to its seed would give the pick away.
void TaikoMaxMachineView::OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) {
    if (freezesMeters && Record() && !Record()->JackpotWonType.empty()) Meters().SetIsUpdateStopped(true);
    Base::OnSpinResultReadyEvent(event);
}

void TaikoMaxMachineView::PreOnAllReelsStopped() {
    if (!IsInStandardGame() || !Record()->IsJackpotTriggered) return Base::PreOnAllReelsStopped();
    endSpin = Hold("the jackpot pick", {this, [this] { Base::PreOnAllReelsStopped(); }}, Waits::ForPlayer);
    SilenceReels(*this);
    featureStart.Start(FeatureDelayMS, {this, &TaikoMaxMachineView::StartFeatureGame});
}

void TaikoMaxMachineView::StartFeatureGame() {
    featureView->Run(Record()->JackpotRevealArray, !Record()->JackpotWonType.empty(),
                     {this, &TaikoMaxMachineView::OnFeatureGameSequenceComplete});
}

void TaikoMaxMachineView::OnFeatureGameSequenceComplete() {
    Meters().SetIsUpdateStopped(false);
    std::exchange(endSpin, nullptr)();
}

// The free game

void TaikoMaxMachineView::ScheduleAutoSpin() {
    if (!IsFreeGameTriggered() || !IsAutoSpin() || FreeGameModeIndex() != NoMode) Base::ScheduleAutoSpin();
}

void TaikoMaxMachineView::OnFreeGamePurchaseSuccess(Ptr<IRemoteService> service) {
    Modes().FreeGameModeIndex = NoMode;
    Base::OnFreeGamePurchaseSuccess(std::move(service));
}

void TaikoMaxMachineView::StartFreeGameSequence() {
    if (FreeGameModeIndex() >= 0) {
        Base::StartFreeGameSequence();
        return ActiveController()->SetAdditionalParams(ToText(FreeGameModeIndex()));
    }
    const auto choose = [this] { OnFreeGameSelectionComplete(freeGameSelectionView->FreeGameModeIndex()); };
    freeGameSelectionView->StartView(Modes(), Hold("the choice of a mode", {this, choose}, Waits::ForPlayer));
}

void TaikoMaxMachineView::OnFreeGameSelectionComplete(int mode) {
    SetMachine(mode);
    StartFreeGameSequence();
}

void TaikoMaxMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    Base::RecordSpinResultAnalytics(IsInFreeGame() ? Format("TaikoMaxFreeGameMode: {0}", Record()->FreeGameModeIndex) : featureGameType);
}

void TaikoMaxMachineView::SwitchToStandardGame() {
    SetMachine(NoMode);
    Base::SwitchToStandardGame();
}

// The backend learns the mode with the first free spin, so before that one the player chooses again.
void TaikoMaxMachineView::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    const auto record = Cast<TaikoMaxSlotDataSTO>(reply->CurrentGameSTO);
    if (record->NumberOfFreeSpins < 1 || record->CurrentSpin != 0) {
        SetMachine(record->FreeGameModeIndex);
        return Base::ResumeGameSession(reply);
    }
    isHyperBonusActive = HasHyperBonus() && !ActiveSlotsConfigVO()->ShouldDisableHyperBonus && record->ResumeHyperBonus;
    ActiveController()->SetCurrentSpinBetMultiplier(record->BetMultiplier);
    StartBaseGameAudio();
    StartFreeGameSequence();
}

}
