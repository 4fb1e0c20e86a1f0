/*
 * Checks calendar arithmetic, text forms and time zones of `DateTime`, and the clock that tests
 * can set. `WallClock` is shared state: its zone decides how text without a zone is read, and its
 * time moves with the stepped frames. Sums beyond the calendar stop at its ends, whereas a date
 * that does not exist is refused.
 */
#include "engine/core/values/DateTime.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

using DateTimeTest = EngineTest;

TEST_F(DateTimeTest, KnowsTheCalendar) {
    const DateTime date = DateTime::FromUnixMilliseconds(1'709'251'199'250);
    EXPECT_EQ(date.ToString("o"), "2024-02-29T23:59:59.2500000Z");
    EXPECT_EQ(date.ToLongDateString(), "Thursday, February 29, 2024");
    EXPECT_EQ(date.DayOfYear(), 60);
    // A day that the target month lacks becomes its last: February 29 turns into the 28th in 2025,
    // while December 2023 keeps the 29th.
    EXPECT_EQ(date.AddMonths(12).ToString("MM/dd/yy, hh:mm tt"), "02/28/25, 11:59 PM");
    EXPECT_EQ(date.AddMonths(-2).ToString("d MMM 'of' yyyy"), "29 Dec of 2023");
    EXPECT_EQ(DateTime::MinValue().ToString(), "1/1/0001 12:00:00 AM");
    EXPECT_EQ(DateTime::MaxValue().ToString("s"), "9999-12-31T23:59:59");
    EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
}

TEST_F(DateTimeTest, SumsStopAtTheEnds) {
    EXPECT_EQ(DateTime::UtcNow().AddMilliseconds(INT64_MAX), DateTime::MaxValue());
    EXPECT_TRUE(DateTime::UtcNow().AddDays(-1e300).IsNone());
    // The sign stands once, in front of the days, and applies to all parts.
    EXPECT_EQ((-TimeSpan(1, 2, 3, 4, 500)).ToString(), "-1.02:03:04.5000000");
}

TEST_F(DateTimeTest, ReadsTheUsualFormsWithOrWithoutAZone) {
    WallClock::SetZone(TimeSpan::FromHours(-5));
    // Each text means 18:05 UTC: 20:35 less 2:30, 10:05 plus 8:00, or, without a zone, 13:05 plus
    // the five hours set above.
    for (const char* text :
         {"2024-03-09T18:05:00Z", "2024-03-09 20:35:00.000+02:30", "2024-03-09T10:05-0800", "Sat, 09 Mar 2024 18:05:00 GMT",
          "2024/3/9 13:05", "3/9/2024 1:05:00 PM", "03-09-2024 13:05", "03/09/24, 01:05 pm", " March 9, 2024 13:05 "}) {
        EXPECT_EQ(DateTime::Parse(text).ToUniversalTime().ToString("u"), "2024-03-09 18:05:00Z") << text;
    }
    const DateTime read = DateTime::Parse("2024-03-09T18:05:00Z");
    WallClock::SetZone(TimeSpan::FromHours(9));
    // Had the value been kept as 13:05 local time, converting it back at nine hours would give
    // hour 4.
    EXPECT_EQ(read.ToUniversalTime().Hour(), 18) << "whatever the device's zone has become";
    for (const char* text : {"", "soon", "2024", "2024-02-30", "2024-03-09 24:00", "2024-03-09 12", "13/13/2024", "2024-03-09T10:00+99:00",
                             "2024-03-09 10:00 tomorrow", "99999999999-1-1"}) {
        EXPECT_FALSE(DateTime::TryParse(text)) << text;
    }
}

TEST_F(DateTimeTest, ReadsBackWhatItWrites) {
    // Half past midnight and noon are both written with hour 12 in the default form, so AM and PM
    // have to be read correctly.
    for (DateTime date :
         {DateTime(), DateTime(2024, 1, 2, 0, 30, 1), DateTime(2024, 12, 31, 12, 0, 0), DateTime(9999, 12, 31, 23, 59, 59)}) {
        for (const char* format : {"", "o", "u"}) EXPECT_EQ(DateTime::Parse(date.ToString(format)), date) << date.ToString(format);
    }
}

TEST_F(DateTimeTest, ASetWallClockMovesWithTheFrames) {
    Step(7);
    WallClock::Set(DateTime(2030, 1, 1));
    StepSeconds(2);
    WallClock::Advance(TimeSpan::FromHours(8));
    WallClock::SetZone(TimeSpan::FromMinutes(90));
    // Two seconds of frames and the eight hours add up to 08:00:02. The seven frames stepped
    // before `Set` must not count.
    EXPECT_NEAR((DateTime::UtcNow() - DateTime(2030, 1, 1, 8)).TotalSeconds(), 2, 0.001);
    EXPECT_EQ(DateTime::Now().ToString("HH:mm zzz"), "09:30 +01:30");
}

}
}
