/*
 * Checks how a repeating schedule numbers its runs, in milliseconds and also before time 0, and
 * which item of a list each run picks.
 */
#include "backend/Schedule.h"
#include "engine/core/List.h"
#include <gtest/gtest.h>

namespace Com::Velquor::Server {
namespace {

TEST(ScheduleTest, KnowsItsRunsAtEveryEdge) {
    constexpr Schedule races{.length = TimeSpan::FromSeconds(120), .pause = TimeSpan::FromSeconds(60), .offset = TimeSpan::FromSeconds(5)};
    // A run starts every 120 + 60 = 180 s, so run 10 starts at 5'000 + 10 × 180'000 = 1'805'000.
    // Its end, 1'925'000, no longer belongs to it.
    const struct {
        std::int64_t now, latest, lastEnded;
        bool isRunning;
    } cases[] = {{-175'000, -1, -2, true}, {4'999, -1, -1, false},     {1'804'999, 9, 9, false}, {1'805'000, 10, 9, true},
                 {1'924'999, 10, 9, true}, {1'925'000, 10, 10, false}, {1'985'000, 11, 10, true}};
    for (const auto& [now, latest, lastEnded, isRunning] : cases) {
        SCOPED_TRACE(now);
        EXPECT_EQ(races.Latest(now).number, latest);
        EXPECT_EQ(races.Latest(now).IsRunning(now), isRunning);
        EXPECT_EQ(races.LastEnded(now).number, lastEnded);
        EXPECT_EQ(races.Next(now).start, 5'000 + (latest + 1) * 180'000);
    }
    // Run numbers wrap round the list below zero too: run -1 picks the last theme.
    for (const auto& [number, theme] : {std::pair{10, 8}, {0, 7}, {-1, 9}, {-3, 7}})
        EXPECT_EQ(races.Numbered(number).Pick(List<int>{7, 8, 9}), theme) << number;
    EXPECT_ANY_THROW(Schedule{.pause = TimeSpan::FromHours(1)}.Latest(0));
}

}
}
