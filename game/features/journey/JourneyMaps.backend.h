#pragma once
#include "backend/Call.h"
#include "game/features/journey/JourneyRecords.h"

namespace Com::Velquor::Server {

// Gives a map that has its id and its time the locations for the calling player, and answers the rewards for finishing it. Each `stage`
// from 0 on asks more and pays more.
List<Ptr<Pelmont::StorageItemSTO>> DrawJourneyLocations(Call& call, Corvane::JourneyMap& map, int stage);
// Multiplies the coins that the locations ahead ask for, and those that he has bet or won there, by `share`.
void LowerJourneyStakes(Corvane::JourneyMap& map, double share);

}
