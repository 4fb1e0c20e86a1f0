#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A prize on a board. In the "offer game", the player is offered three of these prizes together, and takes them or tries again. A prize is
// either coins, for a bet with multiplier 1, or a number that multiplies the coins of the same offer.
struct GrandCoinFeatureStopsInfoVO : BaseValueObject {
    int Index = 0;
    bool IsMultiplier = false;
    std::int64_t Value = 0;

    FIELDS(GrandCoinFeatureStopsInfoVO, BaseValueObject, Index, IsMultiplier, Value)
};

}
