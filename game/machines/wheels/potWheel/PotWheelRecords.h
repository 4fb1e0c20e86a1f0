#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/extensions/MiscUtils.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// The groups of wedges on the wheel's two rings. The outer ring has the group `Feature`, which chooses `Cash`, `SwiftPot`, `WildX` or
// `SuperWheel`. The inner ring then has the group with that name. Only in the free spins of `WildX` and `SuperWheel` does it have the group
// that ends in `Multiplier`.
ENUM(PotWheelFeatureType, None, Feature, Cash, SwiftPot, WildX, WildXMultiplier, SuperWheel, SuperWheelMultiplier)

struct PotWheelWedgesInfoVO : BaseValueObject {
    PotWheelFeatureType WheelGroupEnum() const { return MiscUtils::TryParseEnum<PotWheelFeatureType>(WheelGroup); }

    int Index = 0;
    std::string Type, WheelGroup;
    // The number on a wedge of the inner ring: a multiple of the bet, a number of free spins, or a multiplier.
    std::int64_t Value = 0;
    std::string WedgeColor;
    float Rotation = 0;

    FIELDS(PotWheelWedgesInfoVO, BaseValueObject, Index, Type, WheelGroup, Value, WedgeColor, Rotation)
};

namespace Backend {

struct PotWheelSlotDataSTO : BaseSlotDataSTO {
    PotWheelFeatureType FeatureTypeEnum() const { return MiscUtils::TryParseEnum<PotWheelFeatureType>(FeatureType); }

    // The wedges at which the outer and the inner ring stop. Empty if the spin hasn't won the wheel. During free spins that the wheel has
    // won, `FeatureWheelWedgeVoId` still names their wedge.
    std::string FeatureWheelWedgeVoId, InnerWheelWedgeVoId;
    int FeatureIndex = 0;
    std::string FeatureType;
    int CashWheelWedgeIndex = 0;
    // The cells of all pots that stick, and of those that are new in this spin: "2~1,3~0".
    std::string StickyMap, NewStickyMap;
    // In the free game `SuperWheel`: how many coins each wheel symbol pays in this spin.
    std::int64_t CurrentMaxWheelValue = 0;
    std::int64_t AccumulatedBonusWinnings = 0;

    FIELDS(PotWheelSlotDataSTO, BaseSlotDataSTO, FeatureWheelWedgeVoId, InnerWheelWedgeVoId, FeatureIndex, FeatureType, CashWheelWedgeIndex,
           StickyMap, NewStickyMap, CurrentMaxWheelValue, AccumulatedBonusWinnings)
};

}

}
