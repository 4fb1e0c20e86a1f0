#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct PuzzleShare {
    JsonValue PuzzleInfo;

    FIELDS(PuzzleShare, void, PuzzleInfo)
};

// Of the batch reply after milestones were reached.
struct PuzzleBatchShare {
    List<std::string> CompletedPuzzleMilestones;

    FIELDS(PuzzleBatchShare, void, CompletedPuzzleMilestones)
};

}
