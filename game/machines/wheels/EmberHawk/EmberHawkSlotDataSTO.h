#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct EmberHawkSlotDataSTO : BaseSlotDataSTO {
    std::int64_t TotalWinnings() const {
        std::int64_t sum = 0;
        for (const std::int64_t win : WheelWinsList) sum = Saturate::Add(sum, win);
        return sum;
    }

    // For each spin of the wheel: the wedge at which it stops, and the coins that this wedge pays.
    List<std::string> WedgeInfoVOIdList;
    List<std::int64_t> WheelWinsList;
    std::int64_t TotalEarningExcludingJP = 0;
    std::string FreeGameTier;

    FIELDS(EmberHawkSlotDataSTO, BaseSlotDataSTO, WedgeInfoVOIdList, WheelWinsList, TotalEarningExcludingJP, FreeGameTier)
};

}
