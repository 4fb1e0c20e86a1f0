#pragma once
#include "game/machines/cash/coinTrail/CoinTrailRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct OlympusBoltMaxSlotDataSTO : CoinTrailSlotDataSTO {
    static constexpr int NumberOfReels = 5, FewestRows = 3, MostBaseRows = 4, MostRows = 6;

    // By reel, whether its coins pay.
    List<bool> CoinPayMap;
    // Of the grid after this spin.
    int CurrentNumRows = FewestRows;
    // This spin has raised the grid: in the base game before it landed, in the free game after that.
    bool IsExtendedSpinTriggered = false;
    // Free spins have won more of them.
    bool IsFreeGameTriggered = false;

    bool IsWon(const TrailCoin& coin) const override { return CoinPayMap.At(coin.Cell().col, false); }

    FIELDS(OlympusBoltMaxSlotDataSTO, CoinTrailSlotDataSTO, CoinPayMap, CurrentNumRows, IsExtendedSpinTriggered, IsFreeGameTriggered)
};

}
