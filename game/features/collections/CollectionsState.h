#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/collections/CollectionsRecords.h"

namespace Com::Velquor::Corvane {

// The seasons that are running for the player.
using CollectionsState = FeatureStateOf<CollectionsSlice>;

}
