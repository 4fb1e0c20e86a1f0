#pragma once
#include "engine/core/Delegate.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// For several shows at once: give each of them the result, and `done` follows its `count`-th call; at once when there are none.
// When all copies are gone before that, `done` follows in the next frame, with an error in the log.
Delegate<void()> Join(int count, Delegate<void()> done);

}
