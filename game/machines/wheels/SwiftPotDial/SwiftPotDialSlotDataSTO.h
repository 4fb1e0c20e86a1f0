#pragma once
#include "game/machines/wheels/potWheel/PotWheelRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct SwiftPotDialSlotDataSTO : PotWheelSlotDataSTO {
    // If a bought wheel has won free spins, their replies still have both values.
    bool IsHyperBonus = false;
    std::int64_t HyperBonusMultiplier = 0;

    FIELDS(SwiftPotDialSlotDataSTO, PotWheelSlotDataSTO, IsHyperBonus, HyperBonusMultiplier)
};

}
