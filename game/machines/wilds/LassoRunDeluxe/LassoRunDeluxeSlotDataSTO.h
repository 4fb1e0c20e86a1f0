#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct LassoRunDeluxeSlotDataSTO : BaseSlotDataSTO {
    bool HasWildFeature() const { return IsWildFeatureA || IsWildFeatureB; }
    bool IsRespinTriggered() const { return NumberOfWildRespins > 0; }

    std::string RevealSymbolId;
    bool IsWildInitialSpin = false, IsWildFeatureA = false, IsWildFeatureB = false;
    std::string HeldWildsLocations, GoldOrbsLocations, ScatterLocations; // "0@1,3@2,"
    int NumberOfWildRespins = 0;                                         // still to come
    bool IsHyperBonusWildFeature = false;                                // the next spin belongs to a bought feature
    std::int64_t WildFeatureWin = 0;

    FIELDS(LassoRunDeluxeSlotDataSTO, BaseSlotDataSTO, RevealSymbolId, IsWildInitialSpin, IsWildFeatureA, IsWildFeatureB,
           HeldWildsLocations, GoldOrbsLocations, ScatterLocations, NumberOfWildRespins, IsHyperBonusWildFeature, WildFeatureWin)
};

}
