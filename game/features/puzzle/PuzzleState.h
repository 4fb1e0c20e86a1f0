#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/puzzle/PuzzleRecords.h"

namespace Com::Velquor::Corvane {

// The player's pieces.
using PuzzleState = StandingShare<PuzzleShare>;

}
