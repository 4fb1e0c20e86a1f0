#pragma once
#include "engine/core/Routine.h"

namespace Com::Velquor {

// Resumes the routine that waits for `answer` now, not later in the frame, for callbacks whose order matters. Don't use `answer`
// afterwards: the routine may have ended and destroyed it.
void WakeAtOnce(const AnswerBase& answer);

}
