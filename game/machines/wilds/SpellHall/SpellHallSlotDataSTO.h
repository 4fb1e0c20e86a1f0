#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The reply to a spin. In "replicating" spins, one symbol fills several reels, for example to win a jackpot. Only these spins use the
// fields below. The client knows them by their `ReelsSetId`, as they have reel sets of their own.
struct SpellHallSlotDataSTO : BaseSlotDataSTO {
    std::string ReplicatingSetId;
    std::string JackpotType;
    List<int> ReplicatingReelsList; // the reels that fill with `ReplicatingSymbolId`
    std::string ReplicatingSymbolId;

    FIELDS(SpellHallSlotDataSTO, BaseSlotDataSTO, ReplicatingSetId, JackpotType, ReplicatingReelsList, ReplicatingSymbolId)
};

}
