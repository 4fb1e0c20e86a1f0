/*
 * Sets up the state controller that belongs to the `LoyaltyState` type.
 */
#include "game/features/loyalty/LoyaltyState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(LoyaltyState)

}
