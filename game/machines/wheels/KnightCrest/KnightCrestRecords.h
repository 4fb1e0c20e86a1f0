#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

ENUM(KnightCrestShieldSpinEnum, None, Bronze, Silver, Gold)

struct KnightCrestWildMultiplierWeightVO : BaseValueObject {
    // For each reel, whether its wilds become "double wilds", which double a win.
    List<bool> Reels;

    FIELDS(KnightCrestWildMultiplierWeightVO, BaseValueObject, Reels)
};

// A shield is a wheel that multiplies the wins of a free spin. This is one of the prizes on it.
struct KnightCrestWheelsWeightsVO : BaseValueObject {
    // Which shield has this prize, as a value of `KnightCrestShieldSpinEnum`. The name is misleading.
    int NumberOfWilds = 0;
    std::int64_t Multiplier = 0;
    bool Jackpot = false;
    int Rotation = 0;

    FIELDS(KnightCrestWheelsWeightsVO, BaseValueObject, NumberOfWilds, Multiplier, Jackpot, Rotation)
};

}

namespace Com::Velquor::Corvane::Backend {

struct KnightCrestSlotDataSTO : BaseSlotDataSTO {
    // The row that says on which reels "double wilds" replace the wilds in the next spin of the base game.
    std::string DoubleWildVOId;
    int SpinMultiplier = 0;
    // The shield is a wheel of prizes. This is the id of the prize at which it stops; empty unless this free spin has won a shield.
    std::string ShieldSpinVOId;

    FIELDS(KnightCrestSlotDataSTO, BaseSlotDataSTO, DoubleWildVOId, SpinMultiplier, ShieldSpinVOId)
};

}
