#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

ENUM(KnightCrestShieldSpinEnum, None, Bronze, Silver, Gold)

struct KnightCrestWildMultiplierWeightVO : BaseValueObject {
    // For each reel, whether its wilds are double.
    List<bool> Reels;

    FIELDS(KnightCrestWildMultiplierWeightVO, BaseValueObject, Reels)
};

// A field of one of the three shields.
struct KnightCrestWheelsWeightsVO : BaseValueObject {
    // The shield that has this field, as a `KnightCrestShieldSpinEnum`.
    int NumberOfWilds = 0;
    std::int64_t Multiplier = 0;
    bool Jackpot = false;
    int Rotation = 0;

    FIELDS(KnightCrestWheelsWeightsVO, BaseValueObject, NumberOfWilds, Multiplier, Jackpot, Rotation)
};

}

namespace Com::Velquor::Corvane::Backend {

struct KnightCrestSlotDataSTO : BaseSlotDataSTO {
    // The row that says on which reels wilds are double in the next spin of the base game.
    std::string DoubleWildVOId;
    int SpinMultiplier = 0;
    // Empty unless a free spin has won a shield spin.
    std::string ShieldSpinVOId;

    FIELDS(KnightCrestSlotDataSTO, BaseSlotDataSTO, DoubleWildVOId, SpinMultiplier, ShieldSpinVOId)
};

}
