#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// What a wild may be worth, in coins at multiplier 1.
struct CaravanTroveWildValuesVO : BaseValueObject {
    static constexpr int SetInPlay = 1;

    int WildValueSetNumber = 0;
    std::int64_t Value = 0;
    List<int> Reels; // its weight on each

    FIELDS(CaravanTroveWildValuesVO, BaseValueObject, WildValueSetNumber, Value, Reels)
};

}

namespace Com::Velquor::Corvane::Backend {

struct CaravanTroveSlotDataSTO : BaseSlotDataSTO {
    bool WonFreeGame = false, RandomFeature = false; // how this spin has won its free game
    std::string WildValuesMap;                       // of each wild on each strip, from the top: "[[200,50],[],[100]]"
    std::int64_t TotalWildValue = 0;                 // so far; in the bonus game it is what each crystal ball pays
    int TotalNumberOfGoldCrystals = 0;               // so far
    std::int64_t TotalCrystalsReward = 0;            // what they have paid, with the last bonus spin

    FIELDS(CaravanTroveSlotDataSTO, BaseSlotDataSTO, WonFreeGame, RandomFeature, WildValuesMap, TotalWildValue, TotalNumberOfGoldCrystals,
           TotalCrystalsReward)
};

}
