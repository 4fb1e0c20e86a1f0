#pragma once
#include "game/machines/wheels/potWheel/PotWheelRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct SwiftPotDialSlotDataSTO : PotWheelSlotDataSTO {
    // Whether the turn of the wheel was bought, and by how much that multiplies the prize. During free spins that the wheel has won, both
    // stay as they were.
    bool IsHyperBonus = false;
    std::int64_t HyperBonusMultiplier = 0;

    FIELDS(SwiftPotDialSlotDataSTO, PotWheelSlotDataSTO, IsHyperBonus, HyperBonusMultiplier)
};

}
