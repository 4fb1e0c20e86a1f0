/*
 * Runs the picking of stops on the respin grid, and shows what they are worth. `StopPicker::Open`
 * makes the free cells tappable, and `OnTapped` counts the picks until there are enough, then
 * calls `done`. The picks are kept in the cells themselves, as `isPicked`, and `Picks` gathers
 * them afresh in the order of the machine's reels, not of the taps. A picked cell marks itself
 * when a symbol lands, while `DetectMatches` looks after each respin whether all picks are filled.
 * `StopsCompletedSequenceView` shows the multiplied values at the end.
 */
#include "game/machines/kit/stops/StopPicker.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Taps.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(StopCellView)

namespace {

constexpr float MultiplyPauseSeconds = 0.5f;
// How long a sign tells the player that symbols are now worth more in all cells.
constexpr float SignSeconds = 2;

}

void StopCellView::SetReelAvailable(bool isAvailable, Delegate<void()> onTap) {
    selectionFrameAnimator->SetBool("IsAvailable", isAvailable);
    selectionButton->SetOnClick({this, [this, onTap] { Taps::Renew(selectionButton->OwnerSceneObject()), onTap(); }});
    SetButtonInteractability(isAvailable);
}

void StopCellView::SetReelSelected(bool isSelected) {
    isPicked = isSelected;
    selectionFrameAnimator->SetBool("IsSelected", isSelected);
    SetMultiplierTextVisible(isSelected);
}

void StopCellView::SetReelMatched(bool isMatched) {
    selectionFrameAnimator->SetBool("IsMatched", isMatched);
    // `hasTurned` is used up here, so marking the same symbol again, or a restored one that hasn't
    // turned, stays silent unless `marksOnImpact` is set.
    if (isMatched && (std::exchange(hasTurned, false) || marksOnImpact))
        AudioUtils::PlayAudioClip(RespinMachineView->OwnSetting("MultiplierSingleSoundId"));
}

// Lets the player press the button, or hides it. A visible button would catch the taps for what lies below it, even if it can't be pressed.
void StopCellView::SetButtonInteractability(bool isInteractable) {
    selectionButton->SetInteractable(isInteractable);
    selectionButton->OwnerSceneObject().SetActive(isInteractable);
}

void StopCellView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    SetButtonInteractability(false);
    hasTurned |= !IsRespinSymbol();
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
}

void StopCellView::OnBounceDownComplete() {
    Base::OnBounceDownComplete();
    if (marksOnImpact) MarkMatch();
}

// If a respin symbol has landed in a cell that the player had picked, marks the cell. This comes before the base function, which may end
// the respins.
void StopCellView::OnBounceSequenceDone() {
    if (!marksOnImpact) MarkMatch();
    Base::OnBounceSequenceDone();
}

void StopCellView::MarkMatch() {
    if (isPicked && IsRespinSymbol()) SetReelMatched(true);
}

StopPicker::StopCells StopPicker::Cells() const {
    return machine.IndependentReelsList().Select([](const auto& cell) { return Cast<StopCellView>(cell); });
}

StopPicker::StopCells StopPicker::Picks() const {
    return Cells().Where([](const auto& cell) { return cell->IsPicked(); });
}

void StopPicker::Open(int wanted, Delegate<void()> done, Delegate<void(int)> listener) {
    Close();
    const StopCells free = Cells().Where([](const auto& cell) { return !cell->IsRespinSymbol(); });
    // With `wanted` 3 and two free cells, the player picks 2. With no free cell, `done` runs right
    // away and `listener` isn't called.
    count = std::min(wanted, free.Count());
    if (count < 1) return done();
    onDone = std::move(done);
    tellLeft = std::move(listener);
    TellLeft();
    for (const auto& cell : free) cell->SetReelAvailable(true, {this, [this, cell] { OnTapped(*cell); }});
}

void StopPicker::TellLeft() const {
    if (tellLeft) tellLeft(count - Picks().Count());
}

void StopPicker::OnTapped(StopCellView& cell) {
    // A set `onDone` means that picking is under way, so `Open` needs a `done` that isn't empty.
    if (!onDone) return;
    cell.SetReelSelected(!cell.IsPicked());
    if (cell.IsPicked()) AudioUtils::PlayAudioClip(machine.OwnSetting("MultiplierSelectionSoundId"));
    TellLeft();
    if (Picks().Count() < count) return;
    for (const auto& each : Cells())
        if (each->IsPicked()) each->SetButtonInteractability(false);
        else each->SetReelAvailable(false);
    // Cleared before the call, so that `done` may itself call `Open`. Clearing it afterwards would
    // wipe out the new delegate.
    std::exchange(onDone, nullptr)();
}

void StopPicker::Restore(const List<List<Cell>>& stops) {
    Close();
    for (const auto& cell : Cells()) {
        const Cell place{cell->IndependentCol(), cell->IndependentRow()};
        // An `ExtraGrid()` of -1 reads list 0, and 0 reads list 1.
        if (!stops.At(cell->ExtraGrid() + 1).Contains(place)) continue;
        cell->SetReelSelected(true);
        if (cell->IsRespinSymbol()) cell->SetReelMatched(true);
    }
    // This also sets `areAllMatched`, so that the next `DetectMatches` doesn't show the sign again
    // for a match from before the restart.
    MatchAll();
}

std::string StopPicker::PicksAsText(Rules::CellText::Form form) const {
    std::string text;
    int grid = -1;
    for (const auto& cell : Picks()) {
        // Compares with the grid of the pick before. As `grid` starts at -1, a first pick with
        // `ExtraGrid()` 0 puts an "&" in front, which keeps the empty part of the main grid, as in
        // "&0@1".
        if (std::exchange(grid, cell->ExtraGrid()) != cell->ExtraGrid()) text += '&';
        else if (!text.empty() && !form.closes) text += form.outer;
        text += Rules::CellText::Write({{cell->IndependentCol(), cell->IndependentRow()}}, form);
    }
    return text;
}

void StopPicker::DetectMatches(SceneObject& sign, Delegate<void()> next) {
    if (!MatchAll()) return next();
    sign.SetActive(true);
    const bool isLast = machine.IsEndOfRespinFeature();
    // `next` goes one way or the other: into the hold after the last respin, or straight on below
    // while the sign is still up.
    CallAfter(SignSeconds, machine.Hold("the sign of the stops", isLast ? next : nullptr));
    if (!isLast) next();
}

bool StopPicker::HoldsAll() const {
    const StopCells picks = Picks();
    // Without picks, `All` would be true of the empty list, and every symbol would count as
    // multiplied.
    return !picks.IsEmpty() && picks.All([](const auto& cell) { return cell->IsRespinSymbol(); });
}

bool StopPicker::MatchAll() {
    if (areAllMatched || !HoldsAll()) return false;
    AudioUtils::PlayAudioClip(machine.OwnSetting("MultiplierRevealSoundId"));
    for (const auto& cell : Cells()) cell->SetMultiplierTextVisible(true);
    return areAllMatched = true;
}

void StopPicker::Close() {
    areAllMatched = false;
    onDone = nullptr;
    // Goes over all cells, not just the picks, as `MatchAll` may have shown the multiplier on the
    // others.
    for (const auto& cell : Cells()) {
        cell->SetReelAvailable(false);
        cell->SetReelSelected(false);
        cell->SetReelMatched(false);
    }
}

void StopsCompletedSequenceView::PlayNextCollection() {
    const auto cell = Cast<StopCellView>(NextHeldCell());
    if (!cell || !IsMultiplied(*cell) || GetCurrentSymbolValue(*cell) == 0) return Base::PlayNextCollection();

    const Ref<BaseRespinReelSymbolView> symbol = cell->DisplayedSymbol();
    symbol->PlaySymbolTextAnimator();
    cell->SetMultiplierTextVisible(false);
    sequence.Restart();
    sequence.AppendInterval(MultiplyPauseSeconds);
    sequence.AppendCallback({this, [this, symbol, value = MultipliedValue(*cell)] {
                                 symbol->SetDisplayedRespinSymbolValue(ToText(value));
                                 AudioUtils::PlayAudioClip(RespinMachineView->OwnSetting("MultiplierSingleSoundId"));
                             }});
    sequence.AppendInterval(MultiplyPauseSeconds);
    // The base function goes on only now, so that the player has a pause to read the multiplied
    // value.
    sequence.AppendCallback({this, [this, symbol] {
                                 symbol->ResetSymbolTextAnimator();
                                 Base::PlayNextCollection();
                             }});
}

}
