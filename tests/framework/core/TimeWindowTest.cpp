#include "framework/core/time/TimeWindow.h"

#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

using TimeWindowTest = FrameworkTest;

TEST_F(TimeWindowTest, ItsEdgesSayWhatHoldsAtTheStartAndAtTheEnd) {
    using enum TimeWindow::Edges;
    const struct {
        TimeWindow::Edges edges;
        double now; // seconds; the window is 100 to 200
        bool isActive;
    } cases[] = {{Passed, 100, false},     {Passed, 100.001, true}, {Passed, 200, true},      {Passed, 200.001, false},
                 {Inclusive, 100, true},   {Inclusive, 200, true},  {Reached, 99.999, false}, {Reached, 99.9995, true},
                 {Reached, 199.999, true}, {Reached, 200, false}};
    for (const auto& [edges, now, isActive] : cases) {
        WallClock::Set(DateTime::UnixEpoch().AddSeconds(now));
        EXPECT_EQ(TimeWindow::FromUnixSeconds(100, 200, edges).IsActive(), isActive) << int(edges) << " at " << now;
    }

    WallClock::Set(DateTime::UnixEpoch().AddSeconds(150));
    const TimeWindow running = TimeWindow::FromUnixMilliseconds(100'000, 200'000);
    EXPECT_EQ(std::pair(running.TimeUntilStart(), running.TimeLeft()), std::pair(TimeSpan(), TimeSpan::FromSeconds(50)));
    EXPECT_FALSE(TimeWindow::FromUnixSeconds(0, 0).IsActive());
    EXPECT_TRUE(TimeWindow::FromUnixSeconds(0, 0).OpenEndedAtZero().IsActive());
    EXPECT_TRUE(TimeWindow::FromUnixSeconds(INT64_MIN, INT64_MAX).IsActive());
}

}
}
