#include "game/machines/picks/TaikoMax/TaikoMaxModeCard.h"

#include <cmath>

namespace Com::Velquor::Corvane::TaikoMax {

COMPONENT(TaikoMaxModeCard)

void TaikoMaxModeCard::Populate(const ModesFreeGameLogicController& modes, int mode) {
    Base::Populate(modes, mode);
    const int rows = static_cast<const TaikoMaxFreeGameLogicController&>(modes).RowsOfMode(mode);
    waysText->SetText(Format(GetLocalizedString("ModeWays"), FormatCount(std::llround(std::pow(rows, ReelCount)))));
}

}
