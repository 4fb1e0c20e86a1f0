#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/loyalty/LoyaltyRecords.h"

namespace Com::Velquor::Corvane {

// The token that a booking needs. It is a credential: never log it.
using LoyaltyState = StandingShare<LoyaltyShare>;

}
