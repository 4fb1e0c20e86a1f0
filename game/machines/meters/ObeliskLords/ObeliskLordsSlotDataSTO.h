#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// Four lords stand over the reels, and a spin can wake one. This says which have woken at one bet, in the order of `Lord`. When all have,
// the player gets bonus spins.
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
    // The four lords, in the order in which they stand over the first four reels. A lord that wakes changes the symbols of the reel below.
    enum Lord { Desert, Field, Nile, Market, Lords };

    // Returns how many bonus spins are left. If the same spin has also won a free game, that comes first, and this returns 0 until it is
    // over.
    SpinRun Run() const override { return {NumberOfFreeSpins > 0 ? 0 : RemainingBonusGameSpins, IsBonusSpin}; }

    ObeliskLordsGodsInfoMap GodsInfoMap;
    bool IsMiniFeatureTriggered = false;
    int TriggeredFeatureIndex = 0; // the number of the `Lord` who has woken in this spin
    // The cells that turn into pyramids when a lord wakes, as "reel@row," for each. Those in `WildMap`, for the lord `Nile`, count as
    // wilds.
    std::string TransformedDesertMap, RevealedDesertMap, TransformedFieldMap, WildMap, TransformedMarketMap;
    List<Ptr<ObeliskLordsReelSymbolWinMultiplierInfo>> ReelSymbolWinMultipliers;
    double CurrentWinMultiplier = 0; // multiplies all wins of the spin; 1 or less means none
    bool IsBonusSpin = false;
    int RemainingBonusGameSpins = 0;

    FIELDS(ObeliskLordsSlotDataSTO, BaseSlotDataSTO, GodsInfoMap, IsMiniFeatureTriggered, TriggeredFeatureIndex, TransformedDesertMap,
           RevealedDesertMap, TransformedFieldMap, WildMap, TransformedMarketMap, ReelSymbolWinMultipliers, CurrentWinMultiplier,
           IsBonusSpin, RemainingBonusGameSpins)
};

}
