#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/journey/JourneyRecords.h"

namespace Com::Velquor::Corvane {

// The player's place on the map.
using JourneyState = StandingShare<JourneyShare>;

}
