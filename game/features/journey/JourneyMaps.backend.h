#pragma once
#include "backend/Call.h"
#include "game/features/journey/JourneyRecords.h"

namespace Com::Velquor::Server {

// Fills a map of the journey with locations, each of which has a task for the calling player. The map's id and times must already be set.
// Returns the rewards for finishing the map. The tasks get harder and the rewards higher with each `stage`, which counts from 0.
List<Ptr<Pelmont::StorageItemSTO>> DrawJourneyLocations(Call& call, Corvane::JourneyMap& map, int stage);
// Makes a map easier for a player who now bets less: multiplies the coins that its uncompleted locations ask for by `share`, and his
// progress, too. Tasks that don't count coins stay as they are.
void LowerJourneyStakes(Corvane::JourneyMap& map, double share);

}
