#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct BingoShare {
    JsonValue BingoConfigTO;

    FIELDS(BingoShare, void, BingoConfigTO)
};

// Of the replies to a machine.
struct BingoSlotsShare {
    JsonValue BingoCardTO;

    FIELDS(BingoSlotsShare, void, BingoCardTO)
};

}
