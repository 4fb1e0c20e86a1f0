#include "game/machines/meters/bonusGame/GoldenSymbols.h"

#include "game/casino/logic/SlotEvents.h"

namespace Com::Velquor::Corvane {

COMPONENT(GoldenSymbolView)

void GoldenSymbolView::ToggleAnimation(bool animating) {
    if (!isOfGold) Base::ToggleAnimation(animating);
}

void GoldenSymbolView::ToggleGold(bool isGold) {
    if (std::exchange(isOfGold, isGold) == isGold) return;
    if (IsAnimating()) Base::ToggleAnimation(false);
    ToggleDim(false);
    goldLook->SetActive(isGold);
    regularSymbolContainer->SetActive(!isGold);
    std::swap(symbolImage, otherImage);
}

void DispatchCollected(const char* eventName, Ref<BaseSlotsLogicController> logic, std::int64_t count) {
    GameEngine::Dispatch<BaseSlotGameEvent>(eventName, std::move(logic), nullptr, List<Ptr<SlotSymbolVO>>(), 0, SlotPayResults(), nullptr,
                                            count);
}

void GoldenBonusMachineView::RefreshMarks() {
    for (const auto& reel : Reels())
        for (const auto& view : reel->CurrentDisplayedSymbolsList())
            view->ShowMark(
                ActiveController()->Resolve({view->SymbolId(), Shown::Use::Drawing, {reel->ReelNumber(), -1}, view->Index()}).Mark());
}

// Only the bonus game has golden symbols, so they appear or disappear when it starts or ends.
void GoldenBonusMachineView::ShowMode(MachineMode mode) {
    if (mode != MachineMode::Free) RefreshMarks();
}

// In the bonus game, marks the golden symbols again before each spin, as on some machines a symbol loses its gold when it is collected.
void GoldenBonusMachineView::StartSpin() {
    if (IsInBonusGame()) RefreshMarks();
    Base::StartSpin();
}

// Starts the bonus game one frame later. Otherwise analytics might record the last free spin as a bonus spin.
void GoldenBonusMachineView::SwitchToBonusGame() {
    CallAfter(0, Hold("the bonus game", {this, [this] { Base::SwitchToBonusGame(); }}));
}

}
