#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

struct ThroneHeartReelSetVO : BaseValueObject {
    bool IsBaseGame = false;
    std::string SetGroup;
    // For each reel, whether it has a stack.
    List<bool> Reels;

    FIELDS(ThroneHeartReelSetVO, BaseValueObject, IsBaseGame, SetGroup, Reels)
};

struct ThroneHeartRandMapVO : BaseValueObject {
    std::string SetId;
    // For each reel, the symbol of its stack.
    List<std::string> Reels;

    FIELDS(ThroneHeartRandMapVO, BaseValueObject, SetId, Reels)
};

}

namespace Com::Velquor::Corvane::Backend {

struct ThroneHeartSlotDataSTO : BaseSlotDataSTO {
    // Which reels have a stack in this spin, and in the base game also of which symbols. The reply's stops are places on the strips that
    // are built from these rows.
    std::string ThroneHeartReelSetId, RandMapId;
    // The symbol that is stacked in the free game.
    std::string FreeGameSymbolId;
    // The hearts on the meter. The client reads this only when the machine opens, and then counts by itself.
    int NumOfHearts = 0;
    // What the meter holds as the reels start, and what the hearts of this spin add to it.
    std::int64_t HeartsReward = 0, AddedHeartsReward = 0;

    FIELDS(ThroneHeartSlotDataSTO, BaseSlotDataSTO, ThroneHeartReelSetId, RandMapId, FreeGameSymbolId, NumOfHearts, HeartsReward,
           AddedHeartsReward)
};

}
