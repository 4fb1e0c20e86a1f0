#include "backend/ServerClock.h"
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Server {

std::int64_t ServerClock::WallClock() { return DateTime::UtcNow().UnixMilliseconds(); }

}
