#pragma once
#include "game/machines/wheels/potWheel/PotWheelRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct SwiftPotDialSlotDataSTO : PotWheelSlotDataSTO {
    // Whether the turn of the wheel was bought, and by how much that multiplies the prize. If it has won free spins, their replies repeat
    // both values.
    bool IsHyperBonus = false;
    std::int64_t HyperBonusMultiplier = 0;

    FIELDS(SwiftPotDialSlotDataSTO, PotWheelSlotDataSTO, IsHyperBonus, HyperBonusMultiplier)
};

}
