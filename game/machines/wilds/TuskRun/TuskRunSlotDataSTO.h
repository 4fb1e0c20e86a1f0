#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct TuskRunSlotDataSTO : BaseSlotDataSTO {
    // For each reel the strip positions of its multiplied wilds, and their multipliers: "[[14],[],[7,22]]".
    std::string WildIndices, WildMultipliers;

    FIELDS(TuskRunSlotDataSTO, BaseSlotDataSTO, WildIndices, WildMultipliers)
};

}
