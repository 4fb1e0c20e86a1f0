#pragma once
#include "game/machines/wheels/EmberHawk/EmberHawkSlotDataSTO.h"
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

}
