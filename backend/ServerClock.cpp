#include "backend/ServerClock.h"
#include "backend/Dates.h"
#include <algorithm>

namespace Com::Velquor::Server {

std::int64_t ServerClock::WallClock() { return DateTime::UtcNow().UnixMilliseconds(); }

// If the source has been set back, the clock goes on from the time that it told last, and adds what has passed on the source since then. It
// adds at most a day per call, as a device whose battery was empty may begin in 1970 and then leap to the right time.
const ServerClock::LatestTime& ServerClock::Latest() const {
    const std::int64_t time = startsAt + std::int64_t(double(source() - sourceAtStart) * speed);
    const std::int64_t passed = std::clamp<std::int64_t>(time - latest.Source, 0, Dates::DayMs);
    latest = {time < latest.Told ? latest.Told + passed : time, time};
    return latest;
}

}
