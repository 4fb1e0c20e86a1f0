#pragma once
#include "engine/core/Clock.h"
#include "engine/core/values/DateTime.h"

namespace Com::Velquor {

// The difference between two calls grows by the time that passes without frames, while the device sleeps or the game is in the background.
inline double StandstillSeconds() { return (DateTime::UtcNow() - DateTime::UnixEpoch()).TotalSeconds() - Clock::RealTime(); }

}
