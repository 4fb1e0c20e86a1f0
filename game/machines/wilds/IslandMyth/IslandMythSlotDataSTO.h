#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"
#include "game/machines/kit/walking/WalkingWildRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct IslandMythSlotDataSTO : BaseSlotDataSTO {
    WalkingWildStates WalkingWildStateMap;
    std::string StuckWilds; // the cells in which the free game's wilds stick, "1@2,3@0,"

    FIELDS(IslandMythSlotDataSTO, BaseSlotDataSTO, WalkingWildStateMap, StuckWilds)
};

}
