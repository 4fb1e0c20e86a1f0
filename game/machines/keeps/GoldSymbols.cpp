#include "game/machines/keeps/GoldSymbols.h"

namespace Com::Velquor::Corvane {

COMPONENT(GoldSymbolsRenderer)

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
