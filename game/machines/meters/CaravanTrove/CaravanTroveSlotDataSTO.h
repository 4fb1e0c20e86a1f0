#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// What a wild may be worth, in coins at multiplier 1.
struct CaravanTroveWildValuesVO : BaseValueObject {
    static constexpr int SetInPlay = 1;

    int WildValueSetNumber = 0;
    std::int64_t Value = 0;
    List<int> Reels; // the value's weight on each reel

    FIELDS(CaravanTroveWildValuesVO, BaseValueObject, WildValueSetNumber, Value, Reels)
};

}

namespace Com::Velquor::Corvane::Backend {

struct CaravanTroveSlotDataSTO : BaseSlotDataSTO {
    bool WonFreeGame = false, RandomFeature = false; // whether symbols, or a random feature, have won a free game in this spin
    std::string WildValuesMap;                       // the value of each wild on each strip, from the top: "[[200,50],[],[100]]"
    std::int64_t TotalWildValue = 0;                 // of the free game's winning wilds so far; in the bonus game each crystal ball pays it
    int TotalNumberOfGoldCrystals = 0;               // landed in this bonus game so far
    std::int64_t TotalCrystalsReward = 0;            // what all crystal balls pay; 0 before the last bonus spin

    FIELDS(CaravanTroveSlotDataSTO, BaseSlotDataSTO, WonFreeGame, RandomFeature, WildValuesMap, TotalWildValue, TotalNumberOfGoldCrystals,
           TotalCrystalsReward)
};

}
