#include "game/features/store/StoreState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(StoreState)

}
