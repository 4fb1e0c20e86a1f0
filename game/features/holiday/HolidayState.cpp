#include "game/features/holiday/HolidayState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(HolidayState)

}
