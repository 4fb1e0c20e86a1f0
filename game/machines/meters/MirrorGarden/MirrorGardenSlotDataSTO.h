#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct MirrorGardenSlotDataSTO : BaseSlotDataSTO {
    int NumberOfCollections = 0;           // mirrors of this free game, after this spin; 0 outside one
    std::int64_t HyperBonusMultiplier = 0; // of a bought free game, for analytics

    FIELDS(MirrorGardenSlotDataSTO, BaseSlotDataSTO, NumberOfCollections, HyperBonusMultiplier)
};

}
