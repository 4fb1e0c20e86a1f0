#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The reply to a spin. In some spins, one symbol fills several reels, for example to win a jackpot. They have reel sets of their own, by
// whose `ReelsSetId` the client knows them. Other spins don't use the fields below.
struct SpellHallSlotDataSTO : BaseSlotDataSTO {
    std::string ReplicatingSetId;
    std::string JackpotType;
    List<int> ReplicatingReelsList; // the reels that fill with `ReplicatingSymbolId`
    std::string ReplicatingSymbolId;

    FIELDS(SpellHallSlotDataSTO, BaseSlotDataSTO, ReplicatingSetId, JackpotType, ReplicatingReelsList, ReplicatingSymbolId)
};

}
