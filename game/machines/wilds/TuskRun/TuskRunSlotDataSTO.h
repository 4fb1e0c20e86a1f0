#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct TuskRunSlotDataSTO : BaseSlotDataSTO {
    // Wilds that have a multiplier. For each reel, their positions on the strip, and their multipliers: "[[14],[],[7,22]]".
    std::string WildIndices, WildMultipliers;

    FIELDS(TuskRunSlotDataSTO, BaseSlotDataSTO, WildIndices, WildMultipliers)
};

}
