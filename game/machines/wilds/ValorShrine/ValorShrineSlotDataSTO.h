#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct ValorShrineSlotDataSTO : BaseSlotDataSTO {
    // Two of the side bet's three levels. At `CoveredLevel`, the last reel is covered and doesn't count. At `MultiplierLevel`, the wins are
    // multiplied.
    static constexpr int CoveredLevel = 0, MultiplierLevel = 2;
    static constexpr int ReelsInPlay(int reels, int level) { return level == CoveredLevel ? reels - 1 : reels; }

    // The symbol that can expand in this free game. Empty in the base game.
    std::string ExpandingSymbolId;
    // By how much the side bet has multiplied this spin's wins. The reply's wins already contain it.
    int HyperBetMultiplier = 0;

    FIELDS(ValorShrineSlotDataSTO, BaseSlotDataSTO, ExpandingSymbolId, HyperBetMultiplier)
};

}
