#include "game/features/holiday/HolidayState.h"

#include "game/data/player/FetchAfter.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(HolidayState)

// Stores the holiday's records. Fetches them again when the calendar's next day begins, as only the backend can tell whether that day's
// reward can be collected.
void HolidayState::TakePayload(const FetchPlayerServiceResponse& reply) {
    FeatureStateOf::TakePayload(reply);
    if (!Records().TodayAsPST.empty()) FetchAfter(CalendarRewardsVO::EndOfToday());
}

}
