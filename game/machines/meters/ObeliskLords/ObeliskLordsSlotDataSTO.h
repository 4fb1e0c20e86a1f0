#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The lords that have been woken at one bet, in the order of their reels.
struct ObeliskLordsGodsInfo {
    std::int64_t BetMultiplier = 0;
    List<bool> GodsState;

    FIELDS(ObeliskLordsGodsInfo, void, BetMultiplier, GodsState)
};

struct ObeliskLordsGodsInfoMap {
    List<Ptr<ObeliskLordsGodsInfo>> GodsInfoList;

    FIELDS(ObeliskLordsGodsInfoMap, void, GodsInfoList)
};

// The multiplier of each row of a reel. 1 or less means none.
struct ObeliskLordsReelSymbolWinMultiplierInfo {
    List<int> ReelSymbolsWinMultipliers;

    FIELDS(ObeliskLordsReelSymbolWinMultiplierInfo, void, ReelSymbolsWinMultipliers)
};

struct ObeliskLordsSlotDataSTO : BaseSlotDataSTO {
    // Each lord has the reel of the same number.
    enum Lord { Desert, Field, Nile, Market, Lords };

    // Counts the bonus spins. If a free game was won with them, they begin only after it.
    SpinRun Run() const override { return {NumberOfFreeSpins > 0 ? 0 : RemainingBonusGameSpins, IsBonusSpin}; }

    ObeliskLordsGodsInfoMap GodsInfoMap;
    bool IsMiniFeatureTriggered = false;
    int TriggeredFeatureIndex = 0; // the `Lord` that was woken
    // The cells that pay as the woken lord's pyramids, "0@1,0@2,". Those of the Nile (`WildMap`) pay as wilds.
    std::string TransformedDesertMap, RevealedDesertMap, TransformedFieldMap, WildMap, TransformedMarketMap;
    List<Ptr<ObeliskLordsReelSymbolWinMultiplierInfo>> ReelSymbolWinMultipliers;
    double CurrentWinMultiplier = 0; // of the whole spin; 1 or less is none
    bool IsBonusSpin = false;
    int RemainingBonusGameSpins = 0; // still to come

    FIELDS(ObeliskLordsSlotDataSTO, BaseSlotDataSTO, GodsInfoMap, IsMiniFeatureTriggered, TriggeredFeatureIndex, TransformedDesertMap,
           RevealedDesertMap, TransformedFieldMap, WildMap, TransformedMarketMap, ReelSymbolWinMultipliers, CurrentWinMultiplier,
           IsBonusSpin, RemainingBonusGameSpins)
};

}
