#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A prize on the board of the offer game: coins for a bet with multiplier 1, or a factor for the other prizes of the same offer.
struct GrandCoinFeatureStopsInfoVO : BaseValueObject {
    int Index = 0;
    bool IsMultiplier = false;
    std::int64_t Value = 0;

    FIELDS(GrandCoinFeatureStopsInfoVO, BaseValueObject, Index, IsMultiplier, Value)
};

}
