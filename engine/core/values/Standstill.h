#pragma once
#include "engine/core/Clock.h"
#include "engine/core/values/DateTime.h"

namespace Com::Velquor {

// Grows by the time that passes without frames, while the device sleeps or the game lies in the background.
inline double StandstillSeconds() { return (DateTime::UtcNow() - DateTime::UnixEpoch()).TotalSeconds() - Clock::RealTime(); }

}
