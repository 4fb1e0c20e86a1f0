#pragma once
#include "game/machines/wheels/potWheel/PotWheelRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct SwiftPotDialSlotDataSTO : PotWheelSlotDataSTO {
    // Of a bought wheel and its free spins.
    bool IsHyperBonus = false;
    std::int64_t HyperBonusMultiplier = 0;

    FIELDS(SwiftPotDialSlotDataSTO, PotWheelSlotDataSTO, IsHyperBonus, HyperBonusMultiplier)
};

}
