#include "game/features/dailyrewards/DailyRewardsState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(DailyRewardsState)

}
