#include "game/machines/wilds/KittyCrown/KittyCrownReels.h"

#include "game/machines/wilds/KittyCrown/KittyCrownSettings.h"

namespace Com::Velquor::Corvane::KittyCrown {

COMPONENT(KittyCrownReelSymbolView)
COMPONENT(KittyCrownReelView)

void KittyCrownReelSymbolView::Land(bool forWildSticky) {
    if (isWildSymbol) stickyFrame->SetActive(forWildSticky);
    Base::Land(forWildSticky ? GameSettings().KittyCrownCatStickySoundId() : GameSettings().KittyCrownLandingSoundDict().Get(SymbolId()));
}

void KittyCrownReelSymbolView::OnReturnedToPool() {
    if (isWildSymbol) stickyFrame->SetActive(false);
    Base::OnReturnedToPool();
}

void KittyCrownReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    if (ActiveController()->Run().left < 1) Covers().TurnAway();
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
}

void KittyCrownReelView::OnBounceSequenceDone() {
    Base::OnBounceSequenceDone();
    for (const auto& view : CurrentResultSymbols())
        if (const auto symbol = Cast<KittyCrownReelSymbolView>(view); symbol && !Covers().At(view->ResultIndex())) symbol->Land(false);
}

}
