#include "game/machines/kit/walking/WalkingWilds.h"

#include "game/machines/kit/walking/WalkingWildsMachine.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"

namespace Com::Velquor::Corvane {

COMPONENT(WalkingWildView)

WalkingWilds::Steps WalkingWilds::Walk(bool isSlide) {
    // Ends the highlights of the last win now, while each wild still has its place on the reel.
    machine.ResultsRenderer()->ClearAllSymbolsHighlights();
    machine.ToggleAllSymbolsAnimations(false);

    Steps steps;
    for (const auto& reel : machine.Reels())
        for (const auto& wild : reel->Covers().Views())
            (wild->ResultIndex() + 1 < reel->NumberOfDisplayedSymbols() ? steps.walking : steps.leaving).Add(wild);

    isWalking = isSlide && !steps.walking.IsEmpty();
    const StickyMap map(machine.Reels());
    if (isWalking) delay = CallAfter(DelaySeconds, {this, [=, this] { map.Walk(1, {this, &WalkingWilds::OnWalked}, StepSeconds); }});
    else if (!steps.walking.IsEmpty() || !steps.leaving.IsEmpty()) map.Walk(1, {}, StepSeconds);
    // Without `isSlide`, puts the wilds into their next row at once.
    if (!isSlide)
        for (const auto& wild : steps.walking)
            wild->OwnerSceneObject().SetAnchoredPosition({0, wild->OwnerReelView()->RowY(wild->ResultIndex())});
    return steps;
}

void WalkingWilds::AfterWalk(Delegate<void()> step) {
    if (isWalking) onWalked = machine.Hold("the wilds' walk", std::move(step));
    else step();
}

void WalkingWilds::OnWalked() {
    isWalking = false;
    std::exchange(onWalked, {})();
}

SymbolViews WalkingWilds::Add(const List<Rules::Cell>& cells, std::string_view id) {
    const auto added = StickyMap(machine.Reels()).Stick(cells.Select([&](Rules::Cell cell) {
        return StickyMap::Cover{cell, std::string(id)};
    }));
    // Draws the upper wilds in front of the lower ones.
    for (const auto& reel : machine.Reels())
        for (const auto& wild : reel->Covers().Views()) wild->OwnerSceneObject().SetAsFirstSibling();
    return added;
}

void WalkingWilds::Clear() {
    delay.Stop();
    for (const auto& reel : machine.Reels()) reel->Covers().Release();
    OnWalked();
}

void WalkingWilds::LeaveOnStrips() {
    for (const auto& reel : machine.Reels())
        for (const auto& wild : reel->Covers().Views()) {
            const int row = wild->ResultIndex();
            if (reel->CurrentResultSymbols()[row]->IsScatterSymbol()) continue;
            reel->SwapSymbol(row + 1, wild->SymbolId(), true)->ToggleHighlight(wild->IsWinning());
        }
    Clear();
}

void WalkingWildView::ToggleAnimation(bool animating) {
    Base::ToggleAnimation(animating);
    if (OwnerReelView()->Covers().At(ResultIndex()).Get() != this) return;
    if (animating) Cast<IWalkingWildsMachine>(Machine())->OnWildWins();
    const auto covered = OwnerReelView()->CurrentResultSymbols().At(ResultIndex());
    if (covered && covered->IsScatterSymbol()) covered->ToggleAnimation(animating);
}

}
