#include "backend/ServerClock.h"
#include "backend/Dates.h"
#include <algorithm>

namespace Com::Velquor::Server {

std::int64_t ServerClock::WallClock() { return DateTime::UtcNow().UnixMilliseconds(); }

// While the source is behind the latest time told, the clock adds what has passed on the source, but at most a day at once: after an empty
// battery a device may believe that it is 1970, and then leap to the right time.
const ServerClock::LatestTime& ServerClock::Latest() const {
    const std::int64_t time = startsAt + std::int64_t(double(source() - sourceAtStart) * speed);
    const std::int64_t passed = std::clamp<std::int64_t>(time - latest.Source, 0, Dates::DayMs);
    latest = {time < latest.Told ? latest.Told + passed : time, time};
    return latest;
}

}
