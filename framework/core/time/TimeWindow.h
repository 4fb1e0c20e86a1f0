#pragma once
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Pelmont {

// When an event runs, by the server's clock: `TimeWindow::FromUnixSeconds(StartTimeStamp, EndTimeStamp).IsActive()`.
struct TimeWindow {
    // What holds at exactly the times `start` and `end`.
    enum class Edges {
        Passed,    // at `start` it hasn't started yet, and at `end` it hasn't ended yet
        Inclusive, // at `start` it has started, and at `end` it hasn't ended yet
        Reached    // at `start` it has started, and at `end` it has ended; fractions of a millisecond are ignored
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
