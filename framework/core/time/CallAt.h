#pragma once
#include "engine/core/Routine.h"
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Pelmont {

// Calls the action once when the backend's clock has reached that moment, in the next frame at the earliest, unless it is stopped or its
// owner goes. Time for which the device sleeps counts. `CallAfter` and timed tasks count frames, and there are none then.
Running CallAt(DateTime moment, Delegate<void()> action);

}
