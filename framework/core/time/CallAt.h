#pragma once
#include "engine/core/Routine.h"
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Pelmont {

// Calls the action once when the backend's clock has reached that moment, in the next frame at the earliest, unless it is stopped or its
// owner goes. Time in which the device sleeps counts, too. `CallAfter` and timed tasks leave it out, as they count frames.
Running CallAt(DateTime moment, Delegate<void()> action);

}
