#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/extensions/MiscUtils.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// The features of the outer ring, and the groups of wedges. The group `Feature` is the outer ring. The others are the wedges of the inner
// ring for each feature, and those ending in `Multiplier` are the ones for the free spins of two features.
ENUM(PotWheelFeatureType, None, Feature, Cash, SwiftPot, WildX, WildXMultiplier, SuperWheel, SuperWheelMultiplier)

struct PotWheelWedgesInfoVO : BaseValueObject {
    PotWheelFeatureType WheelGroupEnum() const { return MiscUtils::TryParseEnum<PotWheelFeatureType>(WheelGroup); }

    int Index = 0;
    std::string Type, WheelGroup;
    // Of an inner wedge: times the bet, free spins, or a multiplier.
    std::int64_t Value = 0;
    std::string WedgeColor;
    float Rotation = 0;

    FIELDS(PotWheelWedgesInfoVO, BaseValueObject, Index, Type, WheelGroup, Value, WedgeColor, Rotation)
};

namespace Backend {

struct PotWheelSlotDataSTO : BaseSlotDataSTO {
    PotWheelFeatureType FeatureTypeEnum() const { return MiscUtils::TryParseEnum<PotWheelFeatureType>(FeatureType); }

    // Both are empty unless the spin has won the wheel. In the free spins that it has won, replies still name the outer wedge, for a
    // resume.
    std::string FeatureWheelWedgeVoId, InnerWheelWedgeVoId;
    int FeatureIndex = 0;
    std::string FeatureType;
    int CashWheelWedgeIndex = 0;
    // All stuck pots, and those of this spin: "2~1,3~0".
    std::string StickyMap, NewStickyMap;
    // What each wheel symbol pays in this spin.
    std::int64_t CurrentMaxWheelValue = 0;
    std::int64_t AccumulatedBonusWinnings = 0;

    FIELDS(PotWheelSlotDataSTO, BaseSlotDataSTO, FeatureWheelWedgeVoId, InnerWheelWedgeVoId, FeatureIndex, FeatureType, CashWheelWedgeIndex,
           StickyMap, NewStickyMap, CurrentMaxWheelValue, AccumulatedBonusWinnings)
};

}

}
