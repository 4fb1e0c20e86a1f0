/*
 * Checks the conversions between Unix timestamps and dates, the search for week and month limits,
 * and the texts for dates and durations. The fixture sets up the unit names before each test,
 * because the friendly texts are built from them. Tests of the limits show which conversions fall
 * back to the ends of the calendar with a logged error and which throw.
 */
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

using namespace DateTimeExtensions;
using namespace TimeSpanExtensions;

class TimeExtensionsTest : public FrameworkTest {
public:
    TimeExtensionsTest() {
        for (const std::string unit : {"Day", "Hour", "Minute", "Second"}) {
            SetText(unit, unit);
            SetText(unit + "s", unit + "s");
            // The first letter serves as the short form, so Hour becomes H and a short duration
            // reads 2H.
            SetText(unit + "Short", unit.substr(0, 1));
        }
        SetText("Today", "today");
        SetText("ThisWeek", "this week");
    }
};

TEST_F(TimeExtensionsTest, TimestampsOutsideTheCalendarGiveItsEnds) {
    EXPECT_EQ(FromUnixTimeSecondsToUTC(253'402'300'799).Year(), 9999);
    // The value before is the last second of the year 9999, so one second more no longer fits.
    EXPECT_EQ(FromUnixTimeSecondsToUTC(253'402'300'800), DateTime::MaxValue());
    ExpectError("Unable to parse unix timestamp: 253402300800s", 1);
    EXPECT_EQ(FromUnixMsToUtcDate(INT64_MIN), DateTime::MinValue());
    // INT64_MIN ends in the digits 808, which identifies the logged value.
    ExpectError("808ms", 1);
    EXPECT_THROW(FromUtcMsToDate(INT64_MAX), std::out_of_range);
    // The difference is exact only if the clock stands still between the two readings.
    EXPECT_EQ(FromUnixMsToUtcMs(DateTime::UtcNow().UnixMilliseconds() + 500) - UtcNowMs(), 500);
}

TEST_F(TimeExtensionsTest, HalfSecondsGoToTheEvenNeighbour) {
    // A half goes to the even second: 500 ms gives 0 but 1500 ms gives 2, and -1500 ms gives -2.
    // One millisecond over the half, 501, rounds up as usual.
    for (auto [ms, seconds] : {std::pair{500, 0}, {501, 1}, {1500, 2}, {-500, 0}, {-1500, -2}}) {
        EXPECT_EQ(ToUnixSecond(Epoch().AddMilliseconds(ms)), seconds) << ms;
    }
}

TEST_F(TimeExtensionsTest, FindsWeeksAndMonths) {
    const DateTime sunday(2024, 2, 11, 18);
    // February 11 is a Sunday. With weeks from Monday it is the last day of the week that began on
    // the 5th; with weeks from Sunday it starts its own, and the time of day is dropped.
    EXPECT_EQ(StartOfWeek(sunday, DayOfWeek::Monday), DateTime(2024, 2, 5));
    EXPECT_EQ(StartOfWeek(sunday, DayOfWeek::Sunday), DateTime(2024, 2, 11));
    EXPECT_EQ(LastDayOfMonth(sunday), DateTime(2024, 2, 29));
    EXPECT_EQ(ToRelativeOrShortString(sunday), "2/11/2024");
    EXPECT_EQ(ToRelativeOrShortString(DateTime::Now().AddHours(-24)), "this week");
    EXPECT_EQ(ToRelativeOrShortString(DateTime::Now().AddDays(30)), "today");
}

TEST_F(TimeExtensionsTest, AStoredTextThatIsNoDateStillCountsAsStored) {
    ILocalPlayerDataManager& storage = *GameEngine::LocalPlayerDataManager();
    DateTime date = DateTime::UtcNow();
    EXPECT_FALSE(LoadDateTime(storage, "seen", date));
    storage.SetString("seen", "never");
    // The result tells whether the key exists, not whether its text could be read. An unreadable
    // text gives true and resets the date to none, so callers have to check both.
    EXPECT_TRUE(LoadDateTime(storage, "seen", date) && date.IsNone());
    storage.SetString("seen", DateTime(2024, 2, 11, 18).ToString());
    EXPECT_TRUE(LoadDateTime(storage, "seen", date) && date == DateTime(2024, 2, 11, 18));
}

TEST_F(TimeExtensionsTest, AFriendlyDurationRoundsWithinItsUnit) {
    // The unit is chosen before rounding, and rounding doesn't move on to the next one: 23:45
    // hours become 24 Hours, not 1 Day. Half a day over still reads 1 Day, thirteen hours over
    // reads 2 Days.
    const std::pair<TimeSpan, const char*> cases[] = {{{1, 12, 0, 0}, "1 Day"},     {{1, 13, 0, 0}, "2 Days"},
                                                      {{0, 23, 45, 0}, "24 Hours"}, {{0, 0, 59, 40}, "60 Minutes"},
                                                      {{0, 0, 0, 1}, "1 Second"},   {{0, -1, 0, -5}, "-5 Seconds"}};
    for (const auto& [duration, text] : cases) EXPECT_EQ(ToFriendlyString(duration), text);
    EXPECT_EQ(ToFriendlyString({0, 2, 0, 0}, true, false), "2H");
}

TEST_F(TimeExtensionsTest, CountdownsReadLikeClocks) {
    EXPECT_EQ(ToFriendlyShortString({0, 0, 0, 59}), "00:00:59");
    // Without a day field the day goes into the hours: 24 + 2 = 26.
    EXPECT_EQ(ToFriendlyShortString({1, 2, 3, 4}, true), "26:03:04");
    EXPECT_EQ(ToFriendlyShortString({1, 2, 3, 4}, false, true), "01D 02H 03M 04S");
    // This is one of each unit: 86400000 + 3600000 + 60000 + 1000 + 1.
    EXPECT_EQ(IntegerExtensions::FormatTimeFromMilliSeconds(90'061'001), "1d:01h:01m:01s:001ms");
    EXPECT_EQ(IntegerExtensions::FormatTimeFromMilliSeconds(-65'000, false), "00h:-01m:-05s");
    // Thirty days are 2592000000 ms, more than a 32-bit int can hold.
    EXPECT_EQ(IntegerExtensions::FormatTimeFromMilliSeconds(TimeSpan::FromDays(30).TotalMilliseconds(), false), "30d:00h:00m:00s");
}

}
}
