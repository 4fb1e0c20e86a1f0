#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// The offers and sales that the player has.
using StoreState = StandingShare<StoreShare>;

}
