#include "backend/ServerClock.h"
#include "backend/Dates.h"
#include <algorithm>

namespace Com::Velquor::Server {

std::int64_t ServerClock::WallClock() { return DateTime::UtcNow().UnixMilliseconds(); }

// If the device's clock has been set back, adds to the latest time only what has passed since the last call. That is a day at most, as a
// device with an empty battery may start in 1970 and find the right time later.
const ServerClock::LatestTime& ServerClock::Latest() const {
    const std::int64_t time = startsAt + std::int64_t(double(source() - sourceAtStart) * speed);
    const std::int64_t passed = std::clamp<std::int64_t>(time - latest.Source, 0, Dates::DayMs);
    latest = {time < latest.Told ? latest.Told + passed : time, time};
    return latest;
}

}
