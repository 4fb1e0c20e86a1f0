#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// The player's share of the jackpot pools: row ids, and their values in the same order.
struct ProgressivesDataTO {
    std::optional<List<std::string>> LocalProgressivesMapKeys;
    List<std::int64_t> LocalProgressivesMapVals;

    FIELDS(ProgressivesDataTO, void, LocalProgressivesMapKeys, LocalProgressivesMapVals)
};

// Of the player's payload and of the reply to a spin.
struct ProgressivesShare {
    Ptr<Backend::ProgressivesDataTO> ProgressivesDataTO;
    JsonValue CurrentMysteryProgressivesTO, NextMysteryProgressivesTO;

    FIELDS(ProgressivesShare, void, ProgressivesDataTO, CurrentMysteryProgressivesTO, NextMysteryProgressivesTO)
};

}
