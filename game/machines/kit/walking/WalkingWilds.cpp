#include "game/machines/kit/walking/WalkingWilds.h"

#include "game/slots/blocks/StickyMap.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

WalkingWilds::Steps WalkingWilds::Walk() {
    // A start that was put off has its result already, which lists the wilds in their new rows.
    if (machine.IsResultReceived()) Clear();

    Steps steps;
    for (const auto& reel : machine.Reels())
        for (const auto& wild : reel->Covers().Views())
            (wild->ResultIndex() + 1 < reel->NumberOfDisplayedSymbols() ? steps.walking : steps.leaving).Add(wild);

    isWalking = !steps.walking.IsEmpty();
    const StickyMap map(machine.Reels());
    if (isWalking) delay = Tween::After(DelaySeconds, {this, [=, this] { map.Walk(1, {this, &WalkingWilds::OnWalked}, StepSeconds); }});
    else if (!steps.leaving.IsEmpty()) map.Walk(1, {}, StepSeconds);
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
    return StickyMap(machine.Reels()).Stick(cells.Select([&](Rules::Cell cell) { return StickyMap::Cover{cell, std::string(id)}; }));
}

void WalkingWilds::Clear() {
    delay.Kill();
    for (const auto& reel : machine.Reels()) reel->Covers().Release();
    OnWalked();
}

}
