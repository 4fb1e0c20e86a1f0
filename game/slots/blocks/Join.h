#pragma once
#include "engine/core/Delegate.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Waits for several animations: give the returned callback to each of them, and `done` is called after `count` calls, or at once if `count`
// is 0. If all copies of the callback are destroyed before, `done` is called in the next frame, and an error is logged.
Delegate<void()> Join(int count, Delegate<void()> done);

}
