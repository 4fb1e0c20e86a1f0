#pragma once
#include "engine/core/Routine.h"
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Pelmont {

// Calls the action once when the backend's clock has reached that moment, but not before the next frame. To cancel the call, stop the
// returned `Running`. Time in which the device sleeps counts too, unlike for `CallAfter` and timed tasks, which count frames.
Running CallAt(DateTime moment, Delegate<void()> action);

}
