#pragma once
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

struct TaikoMaxSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    int FreeGameModeIndex = 0;
    bool IsHyperBonus = false;

    bool IsJackpotTriggered = false;
    // The jackpots that the player's picks reveal one after the other. The last one is won.
    List<std::string> JackpotRevealArray;
    std::string JackpotWonType;

    FIELDS(TaikoMaxSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, FreeGameModeIndex, IsHyperBonus, IsJackpotTriggered, JackpotRevealArray,
           JackpotWonType)
};

}
