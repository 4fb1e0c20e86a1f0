#pragma once
#include "game/machines/kit/cascade/CascadeRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The reply to a spin. It says which rows are locked, and how many lanterns and gold ingots the player has collected, after the spin.
struct MoonLampMaxSlotDataSTO : CascadeSlotDataSTO {
    static constexpr int TOTAL_ROWS_COUNT = 6, INIT_LOCKED_ROWS_COUNT = 3;

    List<int> LockedRows;
    int NumOfLanterns = 0, NumOfGoldIngots = 0;
    int NumOfExtraSpinsTrigger = 0; // with how many collected gold ingots the player wins the next free spins
    std::int64_t HyperBonusMultiplier = 0;

    FIELDS(MoonLampMaxSlotDataSTO, CascadeSlotDataSTO, LockedRows, NumOfLanterns, NumOfGoldIngots, NumOfExtraSpinsTrigger,
           HyperBonusMultiplier)
};

}
