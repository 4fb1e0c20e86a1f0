#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"
#include "game/machines/wheels/offerGame/OfferRecords.h"

namespace Com::Velquor::Corvane {

// `Feature` is the left wheel; `ZanyCoin` is the offer game.
ENUM(ZanyCoinFeatureType, None, Feature, Respin, FreeSpins, ZanyCoin, Jackpot)

inline ZanyCoinFeatureType ZanyCoinFeatureTypeOf(std::string_view name) {
    const auto* entry = NamesOf(ZanyCoinFeatureType()).Find(name);
    return entry ? ZanyCoinFeatureType(entry->value) : ZanyCoinFeatureType::None;
}

// A wedge of either wheel, or a stop of the offer board.
struct ZanyCoinWedgesInfoVO : BaseValueObject {
    ZanyCoinFeatureType WheelGroupEnum() const { return ZanyCoinFeatureTypeOf(WheelGroup); }

    int Index = 0;
    // On the left wheel the feature. On the right one the name of a jackpot, or "true" if the value multiplies wins, and "false" if it
    // multiplies the bet or nothing.
    std::string Type;
    std::string WheelGroup;
    std::int64_t Value = 0;
    std::string WedgeColor;
    float Rotation = 0;

    FIELDS(ZanyCoinWedgesInfoVO, BaseValueObject, Index, Type, WheelGroup, Value, WedgeColor, Rotation)
};

}

namespace Com::Velquor::Corvane::Backend {

struct ZanyCoinWheelSpinResult {
    ZanyCoinFeatureType Kind() const { return ZanyCoinFeatureTypeOf(FeatureType); }

    ZanyCoinWedgesInfoVO LeftWheelWedgesInfo, RightWheelWedgesInfo;
    std::string FeatureType;
    // What the respins have won up to this one.
    std::int64_t RewardAmount = 0;

    FIELDS(ZanyCoinWheelSpinResult, void, LeftWheelWedgesInfo, RightWheelWedgesInfo, FeatureType, RewardAmount)
};

struct ZanyCoinSlotDataSTO : OfferSlotDataSTO {
    // What a purchase multiplies the prizes by.
    std::int64_t Factor() const { return IsHyperBonus ? HyperBonusMultiplier : 1; }

    // A result for each turn of the wheels, in order. The free spins that they have won keep these results in their records.
    List<ZanyCoinWheelSpinResult> WheelSpinsResult;
    std::int64_t AccumulatedBonusWinnings = 0;
    bool IsHyperBonus = false;
    std::int64_t HyperBonusMultiplier = 0;

    FIELDS(ZanyCoinSlotDataSTO, OfferSlotDataSTO, WheelSpinsResult, AccumulatedBonusWinnings, IsHyperBonus, HyperBonusMultiplier)
};

}
