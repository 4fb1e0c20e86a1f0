#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct LoyaltyShare {
    std::string PlayerToken;

    FIELDS(LoyaltyShare, void, PlayerToken)
};

}
