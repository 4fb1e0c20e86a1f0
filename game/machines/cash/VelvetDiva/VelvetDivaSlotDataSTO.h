#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct VelvetDivaSlotDataSTO : BaseSlotDataSTO {
    bool IsWildFeature = false;
    int HyperBonusMultiplier = 0;

    FIELDS(VelvetDivaSlotDataSTO, BaseSlotDataSTO, IsWildFeature, HyperBonusMultiplier)
};

}
