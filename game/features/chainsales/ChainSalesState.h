#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/chainsales/ChainSalesRecords.h"

namespace Com::Velquor::Corvane {

// How far the player has come in his chain sale.
using ChainSalesState = StandingShare<ChainSalesShare>;

}
