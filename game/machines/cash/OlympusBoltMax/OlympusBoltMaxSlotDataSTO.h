#pragma once
#include "game/machines/cash/coinTrail/CoinTrailRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct OlympusBoltMaxSlotDataSTO : CoinTrailSlotDataSTO {
    static constexpr int NumberOfReels = 5, FewestRows = 3, MostBaseRows = 4, MostRows = 6;

    // For each reel, whether its coins pay.
    List<bool> CoinPayMap;
    // The number of rows after this spin.
    int CurrentNumRows = FewestRows;
    // Whether this spin adds a row: in the base game before the reels stop, in the free game afterwards.
    bool IsExtendedSpinTriggered = false;
    // Whether a free spin has won more free spins.
    bool IsFreeGameTriggered = false;

    bool IsWon(const TrailCoin& coin) const override { return CoinPayMap.At(coin.Cell().col, false); }

    FIELDS(OlympusBoltMaxSlotDataSTO, CoinTrailSlotDataSTO, CoinPayMap, CurrentNumRows, IsExtendedSpinTriggered, IsFreeGameTriggered)
};

}
