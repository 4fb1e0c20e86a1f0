#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::EmberHawk {

struct EmberHawkSlotDataSTO : BaseSlotDataSTO {
    std::int64_t TotalWinnings() const;

    // For each spin of the wheel, its wedge and what that pays.
    List<std::string> WedgeInfoVOIdList;
    List<std::int64_t> WheelWinsList;
    std::int64_t TotalEarningExcludingJP = 0;
    std::string FreeGameTier;

    FIELDS(EmberHawkSlotDataSTO, BaseSlotDataSTO, WedgeInfoVOIdList, WheelWinsList, TotalEarningExcludingJP, FreeGameTier)
};

}
