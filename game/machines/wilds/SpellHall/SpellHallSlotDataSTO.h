#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// These fields count only if `ReelsSetId` names a replicating set or the jackpot set.
struct SpellHallSlotDataSTO : BaseSlotDataSTO {
    std::string ReplicatingSetId;
    std::string JackpotType;
    List<int> ReplicatingReelsList; // the reels that show nothing but the symbol
    std::string ReplicatingSymbolId;

    FIELDS(SpellHallSlotDataSTO, BaseSlotDataSTO, ReplicatingSetId, JackpotType, ReplicatingReelsList, ReplicatingSymbolId)
};

}
