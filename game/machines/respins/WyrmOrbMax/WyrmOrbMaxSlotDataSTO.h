#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct WyrmOrbMaxSlotDataSTO : WithBoughtTimes<BaseRespinSlotDataSTO> {
    std::int64_t WildMultiplier = 0; // multiplies the wins of this spin; 0 means none
    int FreeGameModeIndex = 0;
    std::string RespinStops;        // the cells that the player has picked before the respins, where orbs are worth more: "0@3,2@1,4@0,"
    bool IsRespinTriggered = false; // whether the player must still pick the cells of `RespinStops`

    FIELDS(WyrmOrbMaxSlotDataSTO, WithBoughtTimes<BaseRespinSlotDataSTO>, WildMultiplier, FreeGameModeIndex, RespinStops, IsRespinTriggered)
};

}
