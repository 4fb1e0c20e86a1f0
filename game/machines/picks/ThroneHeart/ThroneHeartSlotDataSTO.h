#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

struct ThroneHeartReelSetVO : BaseValueObject {
    bool IsBaseGame = false;
    std::string SetGroup;
    // For each reel, whether its strip has a stack, a long run of the same symbol.
    List<bool> Reels;

    FIELDS(ThroneHeartReelSetVO, BaseValueObject, IsBaseGame, SetGroup, Reels)
};

struct ThroneHeartRandMapVO : BaseValueObject {
    std::string SetId;
    // For each reel, the symbol that its strip repeats in a long run, the "stack".
    List<std::string> Reels;

    FIELDS(ThroneHeartRandMapVO, BaseValueObject, SetId, Reels)
};

}

namespace Com::Velquor::Corvane::Backend {

struct ThroneHeartSlotDataSTO : BaseSlotDataSTO {
    // The ids of the table rows from which the client builds this spin's strips. The first row says which reels have a stack, a long run of
    // one symbol. The second row says of which symbols, and is only used in the base game.
    std::string ThroneHeartReelSetId, RandMapId;
    // The symbol of which the free game's strips have stacks, which are long runs of one symbol.
    std::string FreeGameSymbolId;
    // How many hearts are on the meter. The client reads this only when the machine opens, and then counts the hearts itself.
    int NumOfHearts = 0;
    // The prize on the meter when the reels start, and what the hearts of this spin add to it.
    std::int64_t HeartsReward = 0, AddedHeartsReward = 0;

    FIELDS(ThroneHeartSlotDataSTO, BaseSlotDataSTO, ThroneHeartReelSetId, RandMapId, FreeGameSymbolId, NumOfHearts, HeartsReward,
           AddedHeartsReward)
};

}
