#pragma once
#include "engine/core/Routine.h"

namespace Com::Velquor {

// Resumes the routine that waits for `answer` at once instead of later in the frame, for callbacks whose order matters. The routine may end
// meanwhile and destroy `answer`.
void WakeAtOnce(const AnswerBase& answer);

}
