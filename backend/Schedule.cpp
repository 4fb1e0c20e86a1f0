#include "backend/Schedule.h"
#include "engine/core/Object.h"

namespace Com::Velquor::Server {

std::int64_t Occurrence::TurnOf(std::int64_t count) const { return (number % count + count) % count; }

Occurrence Schedule::Numbered(std::int64_t number) const {
    const std::int64_t start = offset.WholeMilliseconds() + number * (length + pause).WholeMilliseconds();
    return {number, start, start + length.WholeMilliseconds()};
}

Occurrence Schedule::Latest(std::int64_t now) const {
    if (length.WholeMilliseconds() <= 0 || pause < TimeSpan()) Throw("A schedule needs a length, and its runs must not overlap");
    const std::int64_t sinceFirst = now - offset.WholeMilliseconds(), cycle = (length + pause).WholeMilliseconds();
    return Numbered(sinceFirst / cycle - (sinceFirst % cycle < 0));
}

Occurrence Schedule::LastEnded(std::int64_t now) const {
    const Occurrence latest = Latest(now);
    return latest.IsRunning(now) ? Numbered(latest.number - 1) : latest;
}

}
