#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/chainsales/ChainSalesRecords.h"

namespace Com::Velquor::Corvane {

// The player's chain sale, which sells products only one after the other: when it ends, and which product is next.
using ChainSalesState = FeatureStateOf<ChainSalesSlice>;

}
