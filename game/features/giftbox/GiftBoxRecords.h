#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct GiftBoxShare {
    std::int64_t GiftBoxValue = 0;

    FIELDS(GiftBoxShare, void, GiftBoxValue)
};

}
