#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/chainsales/ChainSalesRecords.h"

namespace Com::Velquor::Corvane {

// How far the player has come in his chain sale.
using ChainSalesState = FeatureStateOf<ChainSalesSlice>;

}
