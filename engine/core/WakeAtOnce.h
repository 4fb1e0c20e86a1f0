#pragma once
#include "engine/core/Routine.h"

namespace Com::Velquor {

// Lets the routine that waits for this answer go on inside the call, where its order among other callbacks matters. The routine may end,
// and the answer with it.
void WakeAtOnce(const AnswerBase& answer);

}
