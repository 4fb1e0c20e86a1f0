#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of every batch reply. The token is a credential: never log it.
struct RaidsBatchShare {
    std::string RaidServerToken;

    FIELDS(RaidsBatchShare, void, RaidServerToken)
};

}
