#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/loyalty/LoyaltyRecords.h"

namespace Com::Velquor::Corvane {

// The token that a booking needs, which is a credential: never log it. And what a stay costs at least.
using LoyaltyState = StandingShare<LoyaltyShare>;

}
