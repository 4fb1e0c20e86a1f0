#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct MirrorGardenSlotDataSTO : BaseSlotDataSTO {
    int NumberOfCollections = 0;           // how many mirrors this free game has collected, including this spin's; 0 in the base game
    std::int64_t HyperBonusMultiplier = 0; // by how much a bought free game's wins are multiplied

    FIELDS(MirrorGardenSlotDataSTO, BaseSlotDataSTO, NumberOfCollections, HyperBonusMultiplier)
};

}
