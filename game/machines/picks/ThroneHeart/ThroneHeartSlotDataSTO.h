#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

struct ThroneHeartReelSetVO : BaseValueObject {
    bool IsBaseGame = false;
    std::string SetGroup;
    // Whether each carries a stack.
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
    // Which reels carry a stack in this spin, and in the base game of which symbols. The stops count on the strips made from them.
    std::string ThroneHeartReelSetId, RandMapId;
    // The stacks of the free game.
    std::string FreeGameSymbolId;
    // On the meter; the client reads it when a game starts, and counts on by itself.
    int NumOfHearts = 0;
    // What the meter holds as the reels start, and what the hearts of this spin add to it.
    std::int64_t HeartsReward = 0, AddedHeartsReward = 0;

    FIELDS(ThroneHeartSlotDataSTO, BaseSlotDataSTO, ThroneHeartReelSetId, RandMapId, FreeGameSymbolId, NumOfHearts, HeartsReward,
           AddedHeartsReward)
};

}
