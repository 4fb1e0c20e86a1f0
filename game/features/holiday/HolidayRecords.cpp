/*
 * Registers the holiday tables and implements those functions of their rows that need the server's
 * clock, a setting or parsing. Two kinds of time occur here: an event's start and end and
 * `EndOfToday` are in UTC, while calendar days are compared with the clock shifted by
 * `CalendarRewardsUTCOffset`. Mixing them would move the limits of a day by that offset.
 */
#include "game/features/holiday/HolidayRecords.h"

#include "engine/core/text/Parse.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/time/ServerTime.h"
#include "game/features/holiday/HolidaySettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::Backend {

CONFIG_TABLE(HolidayEvents, HolidayEventsVO)
CONFIG_TABLE(HolidayEventBundles, HolidayEventBundlesVO)
LASTING_CONFIG_TABLE(CalendarRewards, CalendarRewardsVO)
CONFIG_TABLE(CalendarRewardsBonus, CalendarRewardsBonusVO)
CONFIG_TABLE(SlotSpinHolidayRewards, SlotSpinHolidayRewardsVO)

DateTime HolidayEventsVO::StartDateTime() const {
    return RunAt(ServerTime::UtcNow(), GameSettings<HolidaySettings>().CalendarRewardsUTCOffset()).start;
}
DateTime HolidayEventsVO::EndDateTime() const {
    return RunAt(ServerTime::UtcNow(), GameSettings<HolidaySettings>().CalendarRewardsUTCOffset()).end;
}
bool HolidayEventsVO::HasStarted() const { return StartDateTime() < ServerTime::UtcNow(); }
// An event with a `Month` gets its run from the current year at each call. One for June has
// therefore ended in July, but counts as not yet started from January on.
bool HolidayEventsVO::HasEnded() const { return EndDateTime() < ServerTime::UtcNow(); }

std::int64_t HolidayEventBundlesVO::RandomMaxCoinReward() const {
    // Only the amounts matter here, not their weights: "5000~70&10000~30" gives 10000. Without any
    // amounts the result is 0.
    std::int64_t most = 0;
    for (const std::string& coins : WeightsOf(RandomCoinRewardsWeightStr).Keys()) most = std::max(most, Parse::Long(coins).value());
    return most;
}

List<std::string> SlotSpinHolidayRewardsVO::RewardDrops() const { return WeightsOf(RewardDropWeight).Keys(); }

DateTime CalendarRewardsVO::UtcNowWithCalendarRewardOffset() {
    return ServerTime::UtcNow().AddHours(GameSettings<HolidaySettings>().CalendarRewardsUTCOffset());
}

DateTime CalendarRewardsVO::EndOfToday() {
    // With an offset of -8, 05:00 UTC on May 2 is still 21:00 on May 1 in the calendar. The next
    // midnight there is May 2, which is 08:00 UTC after the offset is taken off again.
    return UtcNowWithCalendarRewardOffset().Date().AddDays(1).AddHours(-GameSettings<HolidaySettings>().CalendarRewardsUTCOffset());
}

std::string CalendarRewardsVO::CurrentDate() const { return DateInYearOf(UtcNowWithCalendarRewardOffset().ToString(DateFormat)); }

DateTime CalendarRewardsVO::DateAsDateTime() const {
    const std::string date = CurrentDate();
    // Puts the year first for the parser: "12-25-2024" becomes "2024-12-25".
    const auto parsed = DateTime::TryParse(Text::Substring(date, 6) + "-" + Text::Left(date, 5));
    // Formatting the result again and comparing it makes sure that the parser has read month, day
    // and year as they were meant. Otherwise the caller gets a default `DateTime`.
    if (parsed && parsed->ToString(DateFormat) == date) return *parsed;
    GameEngine::LogError("Unable to parse date from {0}", Date);
    return {};
}

bool CalendarRewardsVO::IsActive() const { return FallsOn(UtcNowWithCalendarRewardOffset().ToString(DateFormat)); }
bool CalendarRewardsVO::HasStarted() const { return DateAsDateTime() < UtcNowWithCalendarRewardOffset(); }
bool CalendarRewardsVO::HasEnded() const { return DateAsDateTime().AddDays(1) < UtcNowWithCalendarRewardOffset(); }

}
