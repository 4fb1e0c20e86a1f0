#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/loyalty/LoyaltyRecords.h"

namespace Com::Velquor::Corvane {

// The token for the player's next booking, and the lowest prices. The token is a credential: never log it.
using LoyaltyState = StandingShare<LoyaltyShare>;

}
