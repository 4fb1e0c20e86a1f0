#pragma once
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Pelmont {

// When an event runs, by the server's clock: `TimeWindow::FromUnixSeconds(StartTimeStamp, EndTimeStamp).IsActive()`.
struct TimeWindow {
    // Whether the window has started at exactly `start`, and whether it has ended at exactly `end`.
    enum class Edges {
        Passed,    // not yet started; not yet ended
        Inclusive, // started; not yet ended
        Reached    // started; ended. Less than a whole millisecond before counts as that instant
    };

    static TimeWindow FromUnixSeconds(std::int64_t start, std::int64_t end, Edges edges = Edges::Passed);
    static TimeWindow FromUnixMilliseconds(std::int64_t start, std::int64_t end, Edges edges = Edges::Passed);
    // The same window, but if `end` is 0, it never ends.
    TimeWindow OpenEndedAtZero() const;

    bool HasStarted() const;
    bool HasEnded() const;
    bool IsActive() const { return HasStarted() && !HasEnded(); }

    // TimeUntilStart and TimeLeft are never negative.
    TimeSpan TimeUntilStart() const;
    TimeSpan TimeLeft() const;

    DateTime start, end;
    Edges edges = Edges::Passed;
};

}
