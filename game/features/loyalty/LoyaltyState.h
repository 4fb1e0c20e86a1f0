#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/loyalty/LoyaltyRecords.h"

namespace Com::Velquor::Corvane {

// The secret that the player's next booking must contain, and the lowest prices of a night and of a buffet. Never log the secret.
using LoyaltyState = FeatureStateOf<LoyaltySlice>;

}
