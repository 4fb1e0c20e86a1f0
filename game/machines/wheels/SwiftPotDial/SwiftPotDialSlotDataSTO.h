#pragma once
#include "game/machines/wheels/potWheel/PotWheelRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct SwiftPotDialSlotDataSTO : PotWheelSlotDataSTO {
    // Both are kept during the free spins that a bought wheel has won.
    bool IsHyperBonus = false;
    std::int64_t HyperBonusMultiplier = 0;

    FIELDS(SwiftPotDialSlotDataSTO, PotWheelSlotDataSTO, IsHyperBonus, HyperBonusMultiplier)
};

}
