#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// The reels that are wild together in a free spin, counted from 1, and their multiplier.
struct GildedBoughWildValueVO : BaseValueObject {
    bool IsWild(int reel) const { return reel >= 0 && (Reel1Index == reel + 1 || Reel2Index == reel + 1 || Reel3Index == reel + 1); }

    int Index = 0;
    std::int64_t Multiplier = 1;
    int Reel1Index = 0, Reel2Index = 0, Reel3Index = 0;
    int NumberOfReels = 0;

    FIELDS(GildedBoughWildValueVO, BaseValueObject, Index, Multiplier, Reel1Index, Reel2Index, Reel3Index, NumberOfReels)
};

}

namespace Com::Velquor::Corvane::Backend {

struct GildedBoughSlotDataSTO : BaseSlotDataSTO {
    std::string WildVoId;        // the table row that lists this spin's wild reels
    int AccumulatedScatters = 0; // how many apple symbols this free game has collected
    int WildReels = 0;           // how many reels may be wild in one spin
    int AccumulatedLevel = 0;

    FIELDS(GildedBoughSlotDataSTO, BaseSlotDataSTO, WildVoId, AccumulatedScatters, WildReels, AccumulatedLevel)
};

}
