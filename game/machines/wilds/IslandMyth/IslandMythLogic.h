#pragma once
#include "framework/core/config/PlainRow.h"
#include "game/casino/services/BaseSlotDataSTO.h"
#include "game/machines/kit/walking/WalkingWildRecords.h"
#include "game/machines/kit/walking/WildCovers.h"

namespace Com::Velquor::Corvane::IslandMyth {

PLAIN_ROW(IslandMythWalkingWildVO, WalkingWildVO)

struct IslandMythSlotDataSTO : BaseSlotDataSTO {
    WalkingWildStates WalkingWildStateMap;
    std::string StuckWilds; // of the free game: "1@2,3@0,"

    FIELDS(IslandMythSlotDataSTO, BaseSlotDataSTO, WalkingWildStateMap, StuckWilds)
};

struct IslandMythWilds {
    using Record = IslandMythSlotDataSTO;
    using Row = IslandMythWalkingWildVO;
    static constexpr const char *plainWild = "IM_WR_X", *wildOfLevel = "IM_Wild{0}X";
};

}
