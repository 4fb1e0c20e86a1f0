#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct WyrmOrbMaxSlotDataSTO : WithBoughtTimes<BaseRespinSlotDataSTO> {
    std::int64_t WildMultiplier = 0; // of this spin's wins; 0 for none
    int FreeGameModeIndex = 0;
    std::string RespinStops;        // the cells that the player has picked as stops, "0@3,2@1,4@0,"
    bool IsRespinTriggered = false; // whether the player must still pick the respins' stops

    FIELDS(WyrmOrbMaxSlotDataSTO, WithBoughtTimes<BaseRespinSlotDataSTO>, WildMultiplier, FreeGameModeIndex, RespinStops, IsRespinTriggered)
};

}
