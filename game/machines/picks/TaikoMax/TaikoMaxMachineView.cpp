#include "game/machines/picks/TaikoMax/TaikoMaxMachineView.h"

namespace Com::Velquor::Corvane::TaikoMax {

COMPONENT(TaikoMaxMachineView)

namespace {

constexpr double FeatureDelaySeconds = 1;

}

bool TaikoMaxMachineView::IsValidComponent() {
    return machineLayouts.Count() == ModeCount && reelParents.Count() == ModeCount && Cast<JackpotRow>(ProgressivesView()) &&
           Base::IsValidComponent();
}

void TaikoMaxMachineView::OnPopulate() {
    Base::OnPopulate();
    featureView->SetOwnerMachine(*this);
}

void TaikoMaxMachineView::PopulateReels() {
    layouts.AddGroups("Layout", *BaseGameLogicController(), reelParents, machineLayouts);
    ShowMode(MachineMode::Base);
}

void TaikoMaxMachineView::ShowMode(MachineMode mode) {
    const auto logic = Cast<TaikoMaxFreeGameLogicController>(FreeGameLogicController());
    const int layout = mode == MachineMode::Free ? logic->RowsOfMode(FreeGameModeIndex()) - BaseRows : 0;
    layouts.Use(Format("Layout{0}", machineLayouts.HasIndex(layout) ? layout : 0));
}

void TaikoMaxMachineView::StartSpin() {
    if (IsInStandardGame()) featureView->CachePreviousProgressives();
    Base::StartSpin();
}

// If a jackpot is won, stops the meters until the player has seen it. A meter that fell back to its start value would give the win away.
void TaikoMaxMachineView::OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) {
    if (freezesMeters && Record() && !Record()->JackpotWonType.empty()) Meters().SetIsUpdateStopped(true);
    Base::OnSpinResultReadyEvent(event);
}

void TaikoMaxMachineView::PreOnAllReelsStopped() {
    if (!IsInStandardGame() || !Record()->IsJackpotTriggered) return Base::PreOnAllReelsStopped();
    Start(StartFeatureGame(Hold("the jackpot pick", {this, [this] { Base::PreOnAllReelsStopped(); }}, Waits::ForPlayer)));
}

Routine TaikoMaxMachineView::StartFeatureGame(Delegate<void()> endSpin) {
    ResultsRenderer()->CelebrateFeature();
    co_await Seconds{FeatureDelaySeconds};
    Answer<> shown;
    featureView->Run(Record()->JackpotRevealArray, !Record()->JackpotWonType.empty(), shown);
    co_await shown;
    Meters().SetIsUpdateStopped(false);
    endSpin();
}

void TaikoMaxMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    Base::RecordSpinResultAnalytics(IsInFreeGame() ? Format("TaikoMaxFreeGameMode: {0}", Record()->FreeGameModeIndex) : featureGameType);
}

}
