#include "game/features/holiday/HolidayState.h"

#include "game/data/player/FetchAfter.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(HolidayState)

// Fetches when the next day begins, as only the backend can tell that its gift waits.
void HolidayState::TakePayload(const FetchPlayerServiceResponse& reply) {
    StandingShare::TakePayload(reply);
    if (!Records().TodayAsPST.empty()) FetchAfter(CalendarRewardsVO::EndOfToday());
}

}
