#include "game/machines/kit/cascade/CascadeReelView.h"

#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(CascadeReelView)

namespace {

// A drop is a fall, which takes `FallShare` of its time, and then a small rebound of `Rebound` times a row's height.
constexpr float FallShare = 0.68f, Rebound = 0.09f;

}

void CascadeReelView::BlowUp(int row, std::string_view explosionSymbolId) {
    blownUpRows.Add(row);
    SwapRow(row, explosionSymbolId)->ToggleAnimation(true);
}

void CascadeReelView::PopulateExtraSymbolsContainer(const List<int>& indices) {
    ClearExtraSymbols();
    const ReelStrip& strip = ActiveController()->CurrentReelsSymbols()[ReelNumber()];
    for (int row = numberOfDisplayedSymbols - 1, from = row; row >= 0; --row, --from) {
        while (blownUpRows.Contains(from)) --from;
        if (from == row && currentResultSymbols[row]->Index() == indices[row]) continue;
        if (!blownUpRows.Contains(row)) currentFallingSymbolsList.Add(currentResultSymbols[row]);

        const auto view = currentExtraSymbolsList.Add(GetViewFromThePool(strip[indices[row]]->Id()));
        Place(*view, extraSymbolsMasked, RowY(from));
        view->SetResultIndex(row);
    }
}

void CascadeReelView::DropExtraSymbols(float seconds) {
    if (currentExtraSymbolsList.IsEmpty()) return;
    extraSymbolsMasked->SetActive(true);
    for (const auto& view : currentFallingSymbolsList) view->Hide();

    const float fall = seconds * FallShare, rise = (seconds - fall) / 2;
    drop = Sequence::New(this);
    for (const auto& view : currentExtraSymbolsList) {
        const float y = RowY(view->ResultIndex());
        drop.Insert(0, Tween::MoveAnchoredY(view->RectTransform(), y, fall).Ease(Ease::InQuad))
            .Insert(fall, Tween::MoveAnchoredY(view->RectTransform(), y + symbolHeight * Rebound, rise))
            .Insert(fall + rise, Tween::MoveAnchoredY(view->RectTransform(), y, rise).Ease(Ease::InQuad));
    }
    drop.InsertCallback(fall, {this, [this] { OwnerMachineView()->PlayReelStopSound(this, {}); }});
}

void CascadeReelView::SwapBlownUpSymbols(const List<int>& indices) {
    ClearExtraSymbols();
    blownUpRows.Clear();
    const ReelStrip& strip = ActiveController()->CurrentReelsSymbols()[ReelNumber()];
    for (int row = 0; row < numberOfDisplayedSymbols; ++row) {
        const auto view = SwapRow(row, strip[indices[row]]->Id());
        view->SetIndex(indices[row]);
        view->SetSymbol(strip[indices[row]]);
    }
}

void CascadeReelView::ClearExtraSymbols() {
    drop.Kill();
    for (const auto& view : std::exchange(currentExtraSymbolsList, {})) ReturnViewToThePool(view);
    for (const auto& view : std::exchange(currentFallingSymbolsList, {})) view->Show();
    extraSymbolsMasked->SetActive(false);
}

}
