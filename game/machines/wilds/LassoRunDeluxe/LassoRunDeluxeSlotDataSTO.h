#pragma once
#include "framework/core/config/PlainRow.h"
#include "game/machines/kit/BoughtTimes.h"

#include <array>

namespace Com::Velquor::Corvane {

// A dream catcher shoots wilds onto the reels. This is how likely each reel is to get one. Only the backend uses this table.
struct LassoRunDeluxeWildReelsWeightsVO : BaseValueObject {
    int WeightOf(int reel) const { return std::array{Reel0, Reel1, Reel2, Reel3, Reel4}.at(reel); }

    int Index = 0, Reel0 = 0, Reel1 = 0, Reel2 = 0, Reel3 = 0, Reel4 = 0;

    FIELDS(LassoRunDeluxeWildReelsWeightsVO, BaseValueObject, Index, Reel0, Reel1, Reel2, Reel3, Reel4)
};
PLAIN_ROW(LassoRunDeluxeHBWildReelsWeightsVO, LassoRunDeluxeWildReelsWeightsVO)

}

namespace Com::Velquor::Corvane::Backend {

struct LassoRunDeluxeSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    bool HasWildFeature() const { return IsWildFeatureA || IsWildFeatureB; }
    SpinRun Run() const override {
        return {std::max(NumberOfWildRespins, int(IsHyperBonusWildFeature)), HasWildFeature() && !IsWildInitialSpin};
    }

    std::string RevealSymbolId;
    bool IsWildInitialSpin = false, IsWildFeatureA = false, IsWildFeatureB = false;
    // The cells of the held wilds, of the gold orbs and of the scatters, each as "0@1,3@2,". A gold orb is a symbol that lands in a respin
    // and is then also held as a wild.
    std::string HeldWildsLocations, GoldOrbsLocations, ScatterLocations;
    int NumberOfWildRespins = 0;
    bool IsHyperBonusWildFeature = false; // whether another spin of a bought feature follows
    std::int64_t WildFeatureWin = 0;

    FIELDS(LassoRunDeluxeSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, RevealSymbolId, IsWildInitialSpin, IsWildFeatureA, IsWildFeatureB,
           HeldWildsLocations, GoldOrbsLocations, ScatterLocations, NumberOfWildRespins, IsHyperBonusWildFeature, WildFeatureWin)
};

}
