#include "game/machines/kit/DimmableSymbolView.h"

namespace Com::Velquor::Corvane {

COMPONENT(DimmableSymbolView)

void DimmableSymbolView::ToggleSymbolDimmer(bool isDimmed) {
    if (isDimmable) symbolImage->SetColor(Color::White().WithAlpha(isDimmed ? 0.25f : 1));
}

}
