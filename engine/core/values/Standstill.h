#pragma once
#include "engine/core/Clock.h"
#include "engine/core/values/DateTime.h"

namespace Com::Velquor {

// Call it twice: the difference is the time that passed without frames, while the device slept or the game was in the background.
inline double StandstillSeconds() { return (DateTime::UtcNow() - DateTime::UnixEpoch()).TotalSeconds() - Clock::RealTime(); }

}
