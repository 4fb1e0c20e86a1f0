#include "game/features/holiday/HolidayState.h"

#include "game/data/player/FetchAfter.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(HolidayState)

// Only the backend can tell that the next day's gift waits.
void HolidayState::TakePayload(const FetchPlayerServiceResponse& reply) {
    StandingShare::TakePayload(reply);
    if (!Records().TodayAsPST.empty()) FetchAfter(CalendarRewardsVO::EndOfToday());
}

}
