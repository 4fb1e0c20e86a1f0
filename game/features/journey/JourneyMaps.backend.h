#pragma once
#include "backend/Call.h"
#include "game/features/journey/JourneyRecords.h"

namespace Com::Velquor::Server {

// Fills the map with locations for the calling player, and returns the rewards for finishing it. The map needs its id and its times
// already. Each `stage` from 0 on asks more and pays more.
List<Ptr<Pelmont::StorageItemSTO>> DrawJourneyLocations(Call& call, Corvane::JourneyMap& map, int stage);
// Multiplies by `share` the coins that uncompleted locations ask for, and the progress made there. Other tasks stay as they are.
void LowerJourneyStakes(Corvane::JourneyMap& map, double share);

}
