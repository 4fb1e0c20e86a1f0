#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct GamePassShare {
    JsonValue GamePassConfig;

    FIELDS(GamePassShare, void, GamePassConfig)
};

// Of every batch reply. Its absence takes the pass away.
struct GamePassBatchShare {
    JsonValue PlayerGamePass;

    FIELDS(GamePassBatchShare, void, PlayerGamePass)
};

}
