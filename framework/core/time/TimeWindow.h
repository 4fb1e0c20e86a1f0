#pragma once
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Pelmont {

// When an event runs, by the server's clock: `TimeWindow::FromUnixSeconds(StartTimeStamp, EndTimeStamp).IsActive()`.
struct TimeWindow {
    // Whether the window has already started at the exact time `start`, and already ended at the exact time `end`.
    enum class Edges {
        Passed,    // neither: it starts and ends just after these times
        Inclusive, // it has started, but not ended, so that both times belong to it
        Reached    // both. Times are compared in whole milliseconds, so it may start and end a fraction of one early
    };

    static TimeWindow FromUnixSeconds(std::int64_t start, std::int64_t end, Edges edges = Edges::Passed);
    static TimeWindow FromUnixMilliseconds(std::int64_t start, std::int64_t end, Edges edges = Edges::Passed);
    // The same window, but if `end` is 0, it never ends.
    TimeWindow OpenEndedAtZero() const;

    bool HasStarted() const;
    bool HasEnded() const;
    bool IsActive() const { return HasStarted() && !HasEnded(); }

    // The times until the start and until the end. 0 once that moment has passed.
    TimeSpan TimeUntilStart() const;
    TimeSpan TimeLeft() const;

    DateTime start, end;
    Edges edges = Edges::Passed;
};

}
