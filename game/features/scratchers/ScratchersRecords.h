#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of every batch reply. It lists all tickets that are not collected yet.
struct ScratchersBatchShare {
    JsonValue Scratchers;

    FIELDS(ScratchersBatchShare, void, Scratchers)
};

}
