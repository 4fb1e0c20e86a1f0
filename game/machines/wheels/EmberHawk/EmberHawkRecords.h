#pragma once
#include "game/machines/wheels/dials/WheelStageView.h"

namespace Com::Velquor::Corvane::EmberHawk {

ENUM(WheelLevel, None, Silver, Gold, Platinum)

// Ignores the case; None for any other text.
WheelLevel WheelLevelOf(std::string_view tier);

struct EmberHawkWedgeInfoVO : CreditWedgeInfoVO {
    // The wheel that it belongs to.
    std::string Tier;

    FIELDS(EmberHawkWedgeInfoVO, CreditWedgeInfoVO, Tier)
};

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
