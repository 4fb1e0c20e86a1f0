#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct ChainSalesShare {
    JsonValue ChainSalesPlayerInfoTO;

    FIELDS(ChainSalesShare, void, ChainSalesPlayerInfoTO)
};

}
