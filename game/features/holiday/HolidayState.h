#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/holiday/HolidayRecords.h"

namespace Com::Velquor::Corvane {

// The player's day in the holiday calendar.
class HolidayState : public StandingShare<HolidayShare> {
public:
    bool IsHolidayCalendarAvailableForToday() const { return Records().IsHolidayCalendarAvailableToClaim; }

private:
    void TakePayload(const FetchPlayerServiceResponse& reply) override;
};

}
