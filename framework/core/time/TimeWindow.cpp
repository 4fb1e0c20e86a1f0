/*
 * Compares both ends of a window with the backend-corrected clock on each call and stores no
 * result, so a changed clock correction can start or end a window again.
 */
#include "framework/core/time/TimeWindow.h"

#include "framework/core/time/ServerTime.h"

namespace Com::Velquor::Pelmont {

// With 0.4 ms to go, the whole milliseconds are 0 and the moment counts as reached; with 1 ms to
// go, it doesn't yet.
static bool IsReached(DateTime moment) { return (moment - ServerTime::UtcNow()).WholeMilliseconds() < 1; }

TimeWindow TimeWindow::FromUnixSeconds(std::int64_t start, std::int64_t end, Edges edges) {
    return {DateTime::UnixEpoch().AddSeconds(start), DateTime::UnixEpoch().AddSeconds(end), edges};
}

TimeWindow TimeWindow::FromUnixMilliseconds(std::int64_t start, std::int64_t end, Edges edges) {
    return {DateTime::FromUnixMilliseconds(start), DateTime::FromUnixMilliseconds(end), edges};
}

TimeWindow TimeWindow::OpenEndedAtZero() const { return {start, end == DateTime::UnixEpoch() ? DateTime::MaxValue() : end, edges}; }

bool TimeWindow::HasStarted() const {
    if (edges == Edges::Reached) return IsReached(start);
    return edges == Edges::Inclusive ? start <= ServerTime::UtcNow() : start < ServerTime::UtcNow();
}

// `Passed` and `Inclusive` differ only at the start, so they share this comparison.
bool TimeWindow::HasEnded() const { return edges == Edges::Reached ? IsReached(end) : end < ServerTime::UtcNow(); }

TimeSpan TimeWindow::TimeUntilStart() const { return std::max(start - ServerTime::UtcNow(), TimeSpan()); }
TimeSpan TimeWindow::TimeLeft() const { return std::max(end - ServerTime::UtcNow(), TimeSpan()); }

}
