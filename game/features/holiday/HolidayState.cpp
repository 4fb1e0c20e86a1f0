#include "game/features/holiday/HolidayState.h"

#include "game/data/player/FetchAfter.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(HolidayState)

// Fetches again when the calendar's next day begins, as only the backend can tell whether its reward can be collected.
void HolidayState::TakePayload(const FetchPlayerServiceResponse& reply) {
    FeatureStateOf::TakePayload(reply);
    if (!Records().TodayAsPST.empty()) FetchAfter(CalendarRewardsVO::EndOfToday());
}

}
