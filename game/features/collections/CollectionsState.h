#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/collections/CollectionsRecords.h"

namespace Com::Velquor::Corvane {

// The card albums that the player can fill now, one for each season that is running.
using CollectionsState = FeatureStateOf<CollectionsSlice>;

}
