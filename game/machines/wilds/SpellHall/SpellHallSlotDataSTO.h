#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// In a replicating spin, some reels fill with one symbol. These fields are only used if `ReelsSetId` is the id of a set for such spins, or
// of the jackpot set.
struct SpellHallSlotDataSTO : BaseSlotDataSTO {
    std::string ReplicatingSetId;
    std::string JackpotType;
    List<int> ReplicatingReelsList; // the reels that fill with `ReplicatingSymbolId`
    std::string ReplicatingSymbolId;

    FIELDS(SpellHallSlotDataSTO, BaseSlotDataSTO, ReplicatingSetId, JackpotType, ReplicatingReelsList, ReplicatingSymbolId)
};

}
