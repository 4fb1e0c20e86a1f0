#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct ValorShrineSlotDataSTO : BaseSlotDataSTO {
    // The levels of the hyper bet: the first covers the last reel, the highest multiplies.
    static constexpr int CoveredLevel = 0, MultiplierLevel = 2;
    static constexpr int ReelsInPlay(int reels, int level) { return level == CoveredLevel ? reels - 1 : reels; }

    // Empty outside the free game.
    std::string ExpandingSymbolId;
    // What the hyper bet has multiplied the wins by already.
    int HyperBetMultiplier = 0;

    FIELDS(ValorShrineSlotDataSTO, BaseSlotDataSTO, ExpandingSymbolId, HyperBetMultiplier)
};

}
