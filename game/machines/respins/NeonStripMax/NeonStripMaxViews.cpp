/*
 * Keeps the shutters, the zoom, the chip counter and the ways badge in step with the rows that the
 * replies list as locked. A mode starts by forgetting which rows were unlocked. After each spin of
 * a feature, rows that have dropped out of the reply's list are opened, and the base class's next
 * step waits a second for them. The view remembers the rows it has opened, so a row isn't opened
 * twice in one mode. In the respin grid, the cells read the reply's list themselves to decide
 * whether a chip is held or hidden.
 */
#include "game/machines/respins/NeonStripMax/NeonStripMaxViews.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/respins/NeonStripMax/NeonStripMaxSettings.h"
#include "game/machines/respins/RespinReport.h"

namespace Com::Velquor::Corvane::NeonStripMax {

COMPONENT(NeonStripMaxLockedOverlayView)
COMPONENT(NeonStripMaxReelSymbolView)
COMPONENT(NeonStripMaxIndependentReelView)
COMPONENT(NeonStripMaxMachineView)

namespace {

using View = NeonStripMaxMachineView;

constexpr int NUM_TOTAL_ROWS = 8;
// These are row numbers and also indexes into the overlay's lists, so entry n of an overlay must
// belong to row n.
const List<int> INIT_LOCKED_ROWS = {0, 1, 2, 3};
constexpr float COUNTER_TWEEN_DURATION = 0.5f, UnlockSeconds = 1;

}

void NeonStripMaxLockedOverlayView::Populate(const List<std::string>& lockRowTextArray) {
    // With fewer texts than shutters, the remaining labels keep what they show. Surplus texts are
    // dropped.
    for (int row = 0; row < std::min(numOfEntries, lockRowTextArray.Count()); ++row) lockedRowTexts[row]->SetText(lockRowTextArray[row]);
    ResetAllRows();
}

void NeonStripMaxLockedOverlayView::ResetAllRows() { ToggleLockedRows(true, INIT_LOCKED_ROWS, false); }

void NeonStripMaxLockedOverlayView::ToggleLockedRows(bool isVisible, const List<int>& rows, bool shouldPlaySound) {
    for (const int row : rows) {
        const Ref<Animator> shutter = lockedRowAnimators.At(row);
        // A skipped row makes no sound either. Each of the others plays its own clip, so two rows
        // that open together start it twice.
        if (!shutter || !shutter->OwnerSceneObject().IsActiveInHierarchy()) continue;
        shutter->SetBool("IsVisible", isVisible);
        if (!isVisible && shouldPlaySound) AudioUtils::PlayAudioClip(GameSettings().NeonStripMaxRowUnlockSoundId());
    }
}

bool NeonStripMaxIndependentReelView::IsLockedReel() const {
    const auto data = RespinMachineView->Data<NeonStripMaxSlotDataSTO>();
    // As long as there is no data, no cell counts as locked.
    return data && data->LockedRows.Contains(IndependentRow());
}

void NeonStripMaxIndependentReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
    // Brings back images that `OnBounceSequenceDone` has hidden, but only if the base call has set
    // the cell turning.
    if (IsSpinning())
        for (const auto& view : CurrentDisplayedSymbolsList()) view->ToggleImage(true);
}

void NeonStripMaxIndependentReelView::OnBounceSequenceDone() {
    // The cell's own check includes the row lock, so it fails for a chip in a locked row. The loop
    // then finds that chip by asking the symbol itself.
    if (!IsRespinSymbol())
        for (const auto& view : CurrentDisplayedSymbolsList())
            if (const auto symbol = Cast<BaseRespinReelSymbolView>(view); symbol && symbol->IsRespinSymbol()) symbol->ToggleImage(false);
    Base::OnBounceSequenceDone();
}

void View::OnPopulate() {
    Base::OnPopulate();
    chips.Bind(chipsCounter);
    FreeGameLockOverlay->Populate(GameSettings().NeonStripMaxFGExtTrigger());
    RespinGameLockOverlay->Populate(GameSettings().NeonStripMaxRespinExtTrigger());
}

// Starts each mode with the upper rows locked, behind closed shutters. After a restart in a feature, `UpdateLockStatus` opens those that
// the player has already unlocked.
void View::ShowMode(MachineMode mode) {
    // Has to come before the zoom and the lock update, as both work from this list.
    currentUnlockedRows.Clear();
    chips.Set(0);
    UpdateWaysBadge();
    if (mode == MachineMode::Base) return ZoomToOpenRows();
    UpdateChipsCounter(!IsResuming());
    UpdateLockStatus(false);
}

// Opens the shutters of newly unlocked rows before the spin's wins are shown, as the symbols behind them may be part of a win.
void View::PreOnAllReelsStopped() {
    const bool isFeature = IsInFreeGame() || IsRespin(), hasOpened = isFeature && UpdateLockStatus(true);
    if (isFeature) UpdateChipsCounter(true);
    // Outside a free game the badge counts a fixed four locked rows, so it has nothing to update.
    if (IsInFreeGame()) UpdateWaysBadge();
    if (IsRespin()) ShowRespinsLeft(TotalNumOfRespins());
    if (!hasOpened) return Base::PreOnAllReelsStopped();
    CallAfter(UnlockSeconds, Hold("the opening rows", {this, [this] { Base::PreOnAllReelsStopped(); }}));
}

List<int> View::LockedRows() const { return IsInFreeGame() && CurrentNSMSto()->IsRespin ? INIT_LOCKED_ROWS : CurrentNSMSto()->LockedRows; }

bool View::UpdateLockStatus(bool shouldPlayUnlockSound) {
    // Picks rows that the reply has released and that aren't open yet. If it lists 0 and 1 as
    // locked and 3 is already open, only 2 opens. Then two upper rows are open, six in all.
    const List<int> opening =
        INIT_LOCKED_ROWS.Where([&](int row) { return !LockedRows().Contains(row) && !currentUnlockedRows.Contains(row); });
    currentUnlockedRows.AddRange(opening);
    CurrentLocks()->ToggleLockedRows(false, opening, shouldPlayUnlockSound);
    ZoomToOpenRows();
    return !opening.IsEmpty();
}

void View::ZoomToOpenRows() {
    // Four open rows give a height of 4.5 and six give 6.5, but seven already give the full 8.
    const int open = NUM_TOTAL_ROWS - INIT_LOCKED_ROWS.Count() + currentUnlockedRows.Count();
    const bool isRoofInView = open + 1 >= NUM_TOTAL_ROWS;
    // Shows all open rows and half of the locked row above them. If only the top row is still locked, shows all of that.
    reelWindow->ShowRows(isRoofInView ? float(NUM_TOTAL_ROWS) : float(open) + 0.5f);
}

// Raises the counter to the number of chips that have landed in this free game, or in these respins. Only `ShowMode` sets it back.
void View::UpdateChipsCounter(bool shouldPlaySound) {
    const auto data = CurrentNSMSto();
    const int target = IsInFreeGame() ? data->NumOfChips : IsInRespinFeature() ? data->NumberOfRespinSymbols : 0;
    // This also ends the call in other modes, where the target is 0. Without a rise there is no
    // pulse and no sound.
    if (chips.Shown() >= target) return;
    const Ref<SceneObject> counter = &chipsCounter->OwnerSceneObject();
    Sequence::New(this)
        .Append(Tween::Scale(counter, 2, COUNTER_TWEEN_DURATION / 2))
        .Append(Tween::Scale(counter, 1, COUNTER_TWEEN_DURATION / 2));
    if (shouldPlaySound) AudioUtils::PlayAudioClip(GameSettings().NeonStripMaxChipStackingSoundId());
    // Runs alongside the pulse, which takes the same half second: a quarter to double the size and
    // a quarter back.
    chips.CountTo(target, COUNTER_TWEEN_DURATION);
}

void View::UpdateWaysBadge() {
    // Two locked rows in a free game give the key NeonStripMax6RowsWays, so texts are needed for
    // four to eight open rows.
    const int open = NUM_TOTAL_ROWS - (IsInFreeGame() ? LockedRows() : INIT_LOCKED_ROWS).Count();
    WaysBadgeText->SetText(GetLocalizedString(Format("NeonStripMax{0}RowsWays", open)));
}

void View::RecordSpinResultAnalytics(const std::string&) {
    const auto data = CurrentNSMSto();
    // A multiplier below 1 is sent as N/A, others with an x after them. The last value is the
    // number of open rows.
    ReportSpin(*this, Format(GameSettings().NeonStripMaxAnalyticsExtraParam(),
                             data->HyperBonusMultiplier < 1 ? "N/A" : ToText(data->HyperBonusMultiplier) + "x",
                             NUM_TOTAL_ROWS - data->LockedRows.Count()));
}

}
