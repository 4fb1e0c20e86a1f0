#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct HolidayShare {
    bool IsHolidayCalendarAvailableToClaim = false;
    std::string TodayAsPST;

    FIELDS(HolidayShare, void, IsHolidayCalendarAvailableToClaim, TodayAsPST)
};

}
