#pragma once
#include "game/machines/kit/cascade/CascadeRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The locked rows and the counts are those after the spin.
struct MoonLampMaxSlotDataSTO : CascadeSlotDataSTO {
    static constexpr int TOTAL_ROWS_COUNT = 6, INIT_LOCKED_ROWS_COUNT = 3;

    List<int> LockedRows;
    int NumOfLanterns = 0, NumOfGoldIngots = 0;
    int NumOfExtraSpinsTrigger = 0; // how many ingots win the next free spins
    std::int64_t HyperBonusMultiplier = 0;

    FIELDS(MoonLampMaxSlotDataSTO, CascadeSlotDataSTO, LockedRows, NumOfLanterns, NumOfGoldIngots, NumOfExtraSpinsTrigger,
           HyperBonusMultiplier)
};

}
