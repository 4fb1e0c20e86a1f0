#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// The coins that a wild of the free game may be worth, at bet multiplier 1.
struct CaravanTroveWildValuesVO : BaseValueObject {
    static constexpr int SetInPlay = 1;

    int WildValueSetNumber = 0;
    std::int64_t Value = 0;
    List<int> Reels; // how often a wild has this value on each reel, as a weight

    FIELDS(CaravanTroveWildValuesVO, BaseValueObject, WildValueSetNumber, Value, Reels)
};

}

namespace Com::Velquor::Corvane::Backend {

struct CaravanTroveSlotDataSTO : BaseSlotDataSTO {
    bool WonFreeGame = false, RandomFeature = false; // whether scatters, or a random feature, have won a free game in this spin
    // for each reel, the coins of the wilds on its strip, from the top: "[[200,50],[],[100]]"
    std::string WildValuesMap;
    // The coins of all winning wilds of the free game so far. In the bonus game, each crystal ball (a wild) pays this sum.
    std::int64_t TotalWildValue = 0;
    int TotalNumberOfGoldCrystals = 0;    // how many crystal balls have landed in this bonus game
    std::int64_t TotalCrystalsReward = 0; // what all crystal balls pay; 0 before the last bonus spin

    FIELDS(CaravanTroveSlotDataSTO, BaseSlotDataSTO, WonFreeGame, RandomFeature, WildValuesMap, TotalWildValue, TotalNumberOfGoldCrystals,
           TotalCrystalsReward)
};

}
