#pragma once
#include "game/machines/wheels/EmberHawk/EmberHawkSlotDataSTO.h"
#include "game/machines/wheels/dials/WheelStageView.h"

namespace Com::Velquor::Corvane::EmberHawk {

ENUM(WheelLevel, None, Silver, Gold, Platinum)

// The `WheelLevel` with this name, in small or capital letters. `None` for any other text.
WheelLevel WheelLevelOf(std::string_view tier);

struct EmberHawkWedgeInfoVO : CreditWedgeInfoVO {
    // Which of the wheels has this wedge: the name of a `WheelLevel`.
    std::string Tier;

    FIELDS(EmberHawkWedgeInfoVO, CreditWedgeInfoVO, Tier)
};

}
