#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct SnapBlazeWedgesInfoVO : BaseValueObject {
    int Index = 0;
    // Whether `Value` multiplies the bet. Otherwise it is a number of free spins.
    bool IsMultiplier = false;
    std::int64_t Value = 0;
    std::string WedgeColor;
    float Rotation = 0;

    FIELDS(SnapBlazeWedgesInfoVO, BaseValueObject, Index, IsMultiplier, Value, WedgeColor, Rotation)
};

}
