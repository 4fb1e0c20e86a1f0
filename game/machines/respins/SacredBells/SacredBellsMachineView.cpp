/*
 * Runs the bell meters of the base game and up to two respin grids. When the reels stop, the reply
 * decides what plays first: bells that ring and feed their meters, or the booster that raises
 * bells. Either animation holds back the base class's next step and calls it at its end. The
 * meters are drawn from the state kept for the chosen bet, the grids from the reply's record. The
 * second grid is built along with the first but is shown only for respins that have it.
 */
#include "engine/animation/Skeleton.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/respins/SacredBells/SacredBellsSettings.h"
#include "game/machines/respins/SacredBells/SacredBellsViews.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::SacredBells {

COMPONENT(SacredBellsMachineView)

namespace {

using View = SacredBellsMachineView;
using Constants = SacredBellsConstants;

// The flight's tween and the wait for it share one time, so the meter reacts just when the effect
// arrives.
constexpr double FlightSeconds = 0.5, BoosterSeconds = 1, UpgradeSeconds = 1.2;
// How a bell that has landed is shown: the time from its sound until it rings, how long it rings, and a pause after its meter has grown.
constexpr double CallSeconds = 0.3, RingSeconds = 0.5, RestSeconds = 0.2;

}

void View::PopulateIndependentReels() {
    // Without this check, another call would add one more second grid.
    if (grid.IsBuilt()) return;
    Base::PopulateIndependentReels();
    // Gives every column the same number of rows: five columns of three rows make the list 3, 3,
    // 3, 3, 3.
    AddGrid(List<int>::Filled(ColumnReels().Count(), RespinLogicController()->FixedNumberOfRows()), additionalIndependentReelsContainer,
            "SingleReelContainerAdd");
}

void View::ShowMode(MachineMode mode) {
    RefreshAccumulators();
    const bool hasSecondGrid = mode == MachineMode::Respins && NumberOfGrids() > 1;
    ToggleSingleMachine(!hasSecondGrid);
    ToggleDoubleMachine(hasSecondGrid);
}

Ref<SacredBellsAccumulatorView> View::GetAccumulatorByType(std::string_view feature) const {
    // This order must match that of `accumulators`, as the position found here is the index there.
    const List<std::string_view> features = {Constants::EXTRA_SPIN_FEATURE_NAME, Constants::ULTRA_FEATURE_NAME,
                                             Constants::DOUBLE_FEATURE_NAME};
    return accumulators.At(features.IndexOf(feature));
}

// Shows the meters of the chosen bet. If this spin has won respins, the meters stay as they are, although the reply has already emptied
// those that the respins use up.
void View::RefreshAccumulators() {
    const auto state = PerBet::Find(Record()->StateMap.SABState, *ActiveController());
    // Comes before the check for won respins, so a bet with no stored features shows empty meters
    // in either case.
    if (state->FeaturesList.IsEmpty())
        for (const auto& meter : accumulators) meter->ResetAccumulator();
    if (Record()->IsRespinTriggered) return;
    for (const auto& feature : state->FeaturesList)
        if (const auto meter = feature ? GetAccumulatorByType(feature->Name) : nullptr) meter->RefreshAccumulator(*feature);
}

void View::OnBettingChanged() {
    Base::OnBettingChanged();
    // The meters belong to a bet, so a change of bet needs other levels drawn.
    RefreshAccumulators();
}

// Plays one bell after the other, 1.5 seconds each (0.3 + 0.5 + 0.5 + 0.2), so three bells delay
// the next step by 4.5 seconds. The delegate is taken by value, so the coroutine still has it
// after its waits.
Routine View::ExecuteAccumulatorAnimation(Delegate<void()> done) {
    const ReelViews reels = Reels();
    for (const auto& reel : reels)
        for (int row = 0; row < reel->CurrentResultSymbols().Count(); ++row) {
            const auto bell = Cast<SacredBellsReelSymbolView>(reel->CurrentResultSymbols()[row]);
            const auto info = Record()->GetBaseGameRespinSymbolInfo(reel->ReelNumber(), row);
            const auto meter = info && bell && bell->IsRespinSymbol() ? GetAccumulatorByType(info->Type) : nullptr;
            // Leaves out places that aren't a bell both in the reply and on the reel. If none
            // remains, `done` still runs, without a wait.
            if (!meter) continue;

            AudioUtils::PlayAudioClip(GameSettings().SacredBellsCorRevealSoundId());
            co_await Seconds{CallSeconds};
            bell->ToggleAnimation(true);
            co_await Seconds{RingSeconds};
            bell->SetDisplayedRespinSymbolValue(ToText(info->Value));
            bell->ToggleValueText(true);
            bell->ToggleFeatureSymbol(true, info->Type);
            bell->ToggleAnimation(false);
            // One effect object serves all bells, so it is switched off while it jumps to the next
            // one.
            collectionFx->SetActive(false);
            collectionFx->SetWorldPosition(bell->ValueTextTransform().WorldPosition());
            collectionFx->SetActive(true);
            AudioUtils::PlayAudioClip(GameSettings().SacredBellsAccProgressSoundId());
            Tween::MoveWorld(collectionFx, meter->CollectionTarget()->WorldPosition(), FlightSeconds);
            co_await Seconds{FlightSeconds};
            meter->PlaySkeletonAnimation();
            collectionFx->SetActive(false);
            meter->IncrementAccumulatorVisual();
            NoteProgress();
            co_await Seconds{RestSeconds};
        }
    // The steps above only moved the display, once per bell. Now the meters take the levels from
    // the reply, unless this spin has won respins.
    RefreshAccumulators();
    done();
}

int View::FullGrids() const {
    int full = 0;
    // Outside respins the loop doesn't run, so the count is 0.
    for (int number = 0; IsRespin() && number < NumberOfGrids(); ++number)
        full += CellsOf(number).OwnCells().All([](const auto& cell) { return cell->IsRespinSymbol(); });
    return full;
}

std::string View::WordsOverGrid() const {
    const int full = FullGrids();
    // Compares with the count from the start of the spin. Going from 0 to 1 gives the text for one
    // full grid, from 0 or 1 to 2 the text for both, and no change gives none.
    return full == fullGridsBefore ? "" : GetLocalizedString(full > 1 ? "SacredBellsBothFull" : "FullGrid");
}

void View::StartSpin() {
    // Must be counted before the base call starts the spin, as the result depends on what the
    // cells hold.
    fullGridsBefore = FullGrids();
    Base::StartSpin();
}

void View::PreOnAllReelsStopped() {
    const auto data = Record();
    // Each branch below leads to the base step once: the animations call it through `done`, the
    // last branch calls it directly.
    const auto holdBaseStep = [this](const char* show) { return Hold(show, {this, [this] { Base::PreOnAllReelsStopped(); }}); };
    if (!data->IsRespin && !data->BaseGameRespinSymbols.IsEmpty()) Start(ExecuteAccumulatorAnimation(holdBaseStep("the ringing bells")));
    else if (!data->Raises(0).IsEmpty() || !data->Raises(1).IsEmpty())
        Start(ExecuteMachineBoosterAnimation(holdBaseStep("the rising values")));
    else Base::PreOnAllReelsStopped();
}

void View::OnAllReelsStopped() {
    // Passing the total means that no respin has been used yet, so each grid shows its own number
    // from the reply unchanged.
    if (IsRespin()) ShowRespinsLeft(TotalNumOfRespins());
    Base::OnAllReelsStopped();
}

void View::OnResultRenderCompleted() {
    RefreshAccumulators();
    Base::OnResultRenderCompleted();
}

void View::RecordSpinResultAnalytics(const std::string& featureGameType) {
    BaseRespinMachineView::RecordSpinResultAnalytics(IsRespin() ? "Respins" : featureGameType);
}

RespinCells View::RaisedCells() const {
    RespinCells raised;
    for (int number = 0; number < NumberOfGrids(); ++number)
        for (const auto& raise : Record()->Raises(number))
            if (const auto cell = CellsOf(number).At(raise.cell); cell && cell->IsRespinSymbol() && cell->GetCurrentSymbolInfo())
                raised.Add(cell);
    return raised;
}

void View::ShowRaisedValue(const BaseRespinIndependentReelView& cell) {
    // Shows the bell's whole value, not the amount that was added.
    cell.DisplayedSymbol()->SetDisplayedRespinSymbolValue(ToText(cell.GetCurrentSymbolInfo()->Value));
}

// Shows the effect of the booster over each grid on which it has raised a bell. Then shows the raised values, one after the other.
Routine View::ExecuteMachineBoosterAnimation(Delegate<void()> done) {
    AudioUtils::PlayAudioClip(GameSettings().SacredBellsMachineBoosterSoundId());
    for (int number = 0; number < NumberOfGrids(); ++number) GridView(number)->ToggleBooster(!Record()->Raises(number).IsEmpty());
    co_await Seconds{BoosterSeconds};
    for (int number = 0; number < NumberOfGrids(); ++number) GridView(number)->ToggleBooster(false);
    const RespinCells cells = RaisedCells();
    // One effect object moves from cell to cell, and each value changes only after its effect.
    // With the booster before them, two raised bells take 1 + 2 * 1.2 = 3.4 seconds.
    for (const auto& cell : cells) {
        NoteProgress();
        AudioUtils::PlayAudioClip(GameSettings().SacredBellsCorUpgradeSoundId());
        upgradeVfx->SetParentAndResetTransform(&cell->OwnerSceneObject());
        upgradeVfx->SetActive(true);
        co_await Seconds{UpgradeSeconds};
        upgradeVfx->SetActive(false);
        ShowRaisedValue(*cell);
    }
    done();
}

void View::SwitchRespinSymbolAnimation(const char* animation) {
    // If the respin symbol has no off-screen object, there is nothing to switch.
    if (const auto film = GetOffScreenAnimationSceneObject(GameSettings().SacredBellsRespinSymbolId()))
        film->Get<Skeleton>()->SetAnimation(0, animation, true);
}

void View::MatchSymbolsForRespin() {
    Base::MatchSymbolsForRespin();
    SwitchRespinSymbolAnimation(Constants::RESPIN_SYMBOL_VFX_ALIVE_ANIM);
}

// Shows how many respins each grid has left, as each counts its own. A grid that has none left stays at 0 while the other one goes on.
void View::ShowRespinsLeft(int left) {
    // Say the grids have 4 and 1 left, so the total is 4. With `left` at 3, one has started and
    // they show 3 and 0. With `left` at 2, the second comes to -1 and is skipped, so its 0 stays.
    const int started = TotalNumOfRespins() - left;
    for (int number = 0; number < NumberOfGrids(); ++number)
        if (const int own = Record()->RespinsLeft(number) - started; own >= 0) GridView(number)->ShowRespinsLeft(own);
}

Ref<SceneObject> View::CollectionTarget() const {
    // With two grids, values fly to the respin counter of the grid that is being collected, so
    // this changes with `collectedGrid`.
    return NumberOfGrids() > 1 ? Ref(&GridView(collectedGrid)->RespinCounterText()->OwnerSceneObject()) : collectionTarget;
}

void View::OpenGrids() {
    // Indexed by grid number, so the first grid's container must stay first.
    const List<Ref<SceneObject>> containers = {independentReelsContainer, additionalIndependentReelsContainer};
    for (int number = 0; number < NumberOfGrids(); ++number)
        GridView(number)->Open(containers[number], Record()->RespinWinPercentage, Record()->FullGridPrize);
    ShowRespinsLeft(TotalNumOfRespins());
    ToggleDoubleMachine(NumberOfGrids() > 1);
}

void View::StartRespinGame() {
    PreStartRespinGame();
    collectedGrid = 0;
    if (NumberOfGrids() > 1) grid.Grow(ExtraGrid(0).Cells());
    OpenGrids();
    // After a restart, the raised values are written at once, without the booster animation.
    if (IsResuming())
        for (const auto& cell : RaisedCells()) ShowRaisedValue(*cell);
}

void View::SwapBaseGameSymbolsOnRespinEnd() {
    Base::SwapBaseGameSymbolsOnRespinEnd();
    // Runs even if these respins had only one grid, so it relies on `PopulateIndependentReels`
    // having added the second.
    for (const auto& cell : ExtraGrid(0).Cells()) {
        cell->DisplayedSymbol()->ResetProgValueAlpha();
        cell->DisplayedSymbol()->ToggleAnimation(false);
    }
}

void View::EndRespinGame() {
    // The next collection has to begin with the first grid again.
    collectedGrid = 0;
    SwitchRespinSymbolAnimation(Constants::RESPIN_SYMBOL_VFX_TRANSFORM_ANIM);
    Base::EndRespinGame();
}

}
