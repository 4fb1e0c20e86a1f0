#include "game/slots/reels/Layer.h"

#include "engine/animation/Animator.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

void Layer::Stick(const List<Rules::Cell>& cells, std::string_view id) {
    for (const Rules::Cell cell : cells)
        if (cell.col == reel.ReelNumber()) Stick(cell.row, id);
}

Ref<BaseReelSymbolComponent> Layer::Stick(int row, std::string_view id) {
    if (row < 0 || row >= reel.NumberOfDisplayedSymbols()) return {};
    if (const auto cover = At(row); cover && cover->SymbolId() == id) return cover;
    const auto view = reel.GetViewFromThePool(id, -1, true);
    if (!view) return {};

    Release(row);
    reel.Place(*view, reel.coversContainer, reel.RowY(row));
    view->SetResultIndex(row);
    view->ToggleBacking(true);
    if (const auto covered = reel.CurrentResultSymbols().At(row)) {
        view->SetIndex(covered->Index());
        view->SetSymbol(covered->Symbol());
        if (!reel.IsSpinning()) covered->ToggleAnimation(false); // as its animation would be drawn above the cover
    }
    views.Insert(views.Count([&](const auto& other) { return other->ResultIndex() < row; }), view);
    for (const auto& cover : views) cover->OwnerSceneObject().SetAsLastSibling();
    return view;
}

Ref<BaseReelSymbolComponent> Layer::At(int row) const {
    return views.Find([&](const auto& view) { return view->ResultIndex() == row; });
}

void Layer::Walk(int rows, Delegate<void()> done, float seconds) {
    EndWalk();
    const Sequence steps = Sequence::New(this).AppendInterval(views.IsEmpty() ? 0 : seconds);
    for (const auto& view : std::exchange(views, {})) {
        const int row = view->ResultIndex() + rows;
        const bool stays = row >= 0 && row < reel.NumberOfDisplayedSymbols();
        view->SetResultIndex(row);
        (stays ? views : leaving).Add(view);
        steps.Insert(0, Tween::MoveAnchoredY(view->RectTransform(), reel.RowY(row), seconds).Ease(Ease::InOutQuad));
        if (!stays) steps.Insert(0, Tween::Scale(view->RectTransform(), 0, seconds).Ease(Ease::InQuad));
    }
    onWalked = std::move(done);
    walk = steps.AppendCallback({this, &Layer::EndWalk});
}

// Ends the move that `Walk` has started, perhaps before its time: all covers are then in their new rows, and `onWalked` is called.
void Layer::EndWalk() {
    std::exchange(walk, {}).Kill();
    for (const auto& view : views) view->OwnerSceneObject().SetAnchoredPosition({0, reel.RowY(view->ResultIndex())});
    for (const auto& view : std::exchange(leaving, {})) reel.ReturnViewToThePool(view);
    std::exchange(onWalked, {})();
}

void Layer::Animate(std::string_view name) {
    for (const auto& view : views)
        if (const auto animator = view->OwnerSceneObject().Get<Animator>()) animator->SetTrigger(name);
}

void Layer::Release(int row) {
    const auto view = At(row);
    if (!view) return;
    views.Remove(view);
    leaving.Add(view);
    EndWalk();
}

void Layer::Release() {
    leaving.AddRange(std::exchange(views, {}));
    EndWalk();
}

void Layer::TurnAway() {
    EndWalk();
    for (const auto& view : std::exchange(views, {})) {
        view->ToggleBacking(false);
        reel.PutOnStrip(view->ResultIndex() + reel.RowsAbove(), view, true);
    }
}

}
