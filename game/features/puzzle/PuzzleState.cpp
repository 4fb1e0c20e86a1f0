#include "game/features/puzzle/PuzzleState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(PuzzleState)

}
