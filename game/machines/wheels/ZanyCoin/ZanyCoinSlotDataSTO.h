#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"
#include "game/machines/wheels/offerGame/OfferRecords.h"

namespace Com::Velquor::Corvane {

// The groups of prizes. The wedges of the left wheel are the group `Feature`, and choose one of the other groups. The prizes of `ZanyCoin`
// are on the board of the offer game, and those of the other three on the right wheel.
ENUM(ZanyCoinFeatureType, None, Feature, Respin, FreeSpins, ZanyCoin, Jackpot)

inline ZanyCoinFeatureType ZanyCoinFeatureTypeOf(std::string_view name) {
    const auto* entry = NamesOf(ZanyCoinFeatureType()).Find(name);
    return entry ? ZanyCoinFeatureType(entry->value) : ZanyCoinFeatureType::None;
}

// A prize: on a wedge of one of the two wheels, or on the board of the offer game, in which the player takes offered prizes or tries again.
struct ZanyCoinWedgesInfoVO : BaseValueObject {
    ZanyCoinFeatureType WheelGroupEnum() const { return ZanyCoinFeatureTypeOf(WheelGroup); }

    int Index = 0;
    // The name of the feature or jackpot that is won. For all other prizes, "true" if `Value` multiplies the wins, and "false" if it
    // doesn't.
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
    // The coins that the wheels have won so far, including this turn.
    std::int64_t RewardAmount = 0;

    FIELDS(ZanyCoinWheelSpinResult, void, LeftWheelWedgesInfo, RightWheelWedgesInfo, FeatureType, RewardAmount)
};

struct ZanyCoinSlotDataSTO : OfferSlotDataSTO {
    // By how much a purchase multiplies the prizes. 1 if nothing was bought.
    std::int64_t Factor() const { return IsHyperBonus ? HyperBonusMultiplier : 1; }

    // A result for each turn of the wheels, in order. If the wheels have won free spins, the replies to the free spins repeat this list.
    List<ZanyCoinWheelSpinResult> WheelSpinsResult;
    std::int64_t AccumulatedBonusWinnings = 0;
    bool IsHyperBonus = false;
    std::int64_t HyperBonusMultiplier = 0;

    FIELDS(ZanyCoinSlotDataSTO, OfferSlotDataSTO, WheelSpinsResult, AccumulatedBonusWinnings, IsHyperBonus, HyperBonusMultiplier)
};

}
