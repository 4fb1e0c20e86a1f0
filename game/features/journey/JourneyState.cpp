#include "game/features/journey/JourneyState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(JourneyState)

}
