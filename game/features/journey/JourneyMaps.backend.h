#pragma once
#include "backend/Call.h"
#include "game/features/journey/JourneyRecords.h"

namespace Com::Velquor::Server {

// Fills `map` with locations for the calling player, and returns the rewards for finishing the map. Its id and its times must already be
// set. The tasks get harder and the rewards higher with each `stage`, which counts from 0.
List<Ptr<Pelmont::StorageItemSTO>> DrawJourneyLocations(Call& call, Corvane::JourneyMap& map, int stage);
// The player now bets less: multiplies by `share` the coins that uncompleted locations ask for, and the progress made there. Tasks that
// don't count coins stay as they are.
void LowerJourneyStakes(Corvane::JourneyMap& map, double share);

}
