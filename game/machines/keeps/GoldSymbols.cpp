#include "game/machines/keeps/GoldSymbols.h"

namespace Com::Velquor::Corvane {

COMPONENT(GoldMachineView)
COMPONENT(GoldSymbolsRenderer)

void GoldMachineView::StartSpin() {
    fullReels = 0;
    scale.Begin(NumberOfReels());
    Base::StartSpin();
}

void GoldMachineView::OnReelStopped(Ref<BaseReelView> reelView) {
    const SymbolViews symbols = reelView->CurrentResultSymbols();
    const auto fills = [&](const auto& symbol) { return symbol->Symbol()->Id() == fillingSymbolId; };
    if (IsInFreeGame() && reelView->ReelNumber() == fullReels && symbols.All(fills)) {
        ++fullReels;
        scale.PlayNext();
        fullReelBurst->Instantiate(&reelView->OwnerSceneObject());
        for (const auto& symbol : symbols) symbol->Shimmer();
    }
    Base::OnReelStopped(reelView);
}

void GoldSymbolsRenderer::ToggleJackpotSymbols(bool isAnimated, bool showHighlight, bool) {
    if (Machine()->UseBonusReels()) return;
    for (const auto& symbol : MiscUtils::VOsIDsToVOs<SlotSymbolVO>(Machine()->OwnSetting("JackpotSymbolsArrStr")))
        for (const auto& reel : CurrentReels())
            for (const auto& view : reel->GetDisplayedSymbols(symbol)) {
                view->ToggleAnimation(isAnimated);
                view->ToggleHighlight(showHighlight);
            }
}

}
