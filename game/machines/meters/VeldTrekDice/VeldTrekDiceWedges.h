#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct VeldTrekDiceWedgesInfoVO : BaseValueObject {
    int Index = 0;
    std::string Type; // the label that the wedge shows: "Cashpot", "Credit" or "FreeSpins"
    std::string WheelGroup;
    std::int64_t Value = 0;
    std::string WedgeColor;
    float Position = 0;

    FIELDS(VeldTrekDiceWedgesInfoVO, BaseValueObject, Index, Type, WheelGroup, Value, WedgeColor, Position)
};

}

namespace Com::Velquor::Corvane::Backend {

struct VeldTrekDiceWheelSpinResult {
    VeldTrekDiceWedgesInfoVO FeatureWedgesInfo;
    std::string FeatureType;
    std::int64_t RewardAmount = 0;

    FIELDS(VeldTrekDiceWheelSpinResult, void, FeatureWedgesInfo, FeatureType, RewardAmount)
};

}
