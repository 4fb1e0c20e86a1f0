#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct TaikoMaxSlotDataSTO : BaseSlotDataSTO {
    int FreeGameModeIndex = 0;
    // What every win of a bought free game is multiplied by; else 0.
    std::int64_t HyperBonusMultiplier = 0;
    bool IsHyperBonus = false;

    bool IsJackpotTriggered = false;
    // The tiers in the order of the picks; the last is won.
    List<std::string> JackpotRevealArray;
    std::string JackpotWonType;

    FIELDS(TaikoMaxSlotDataSTO, BaseSlotDataSTO, FreeGameModeIndex, HyperBonusMultiplier, IsHyperBonus, IsJackpotTriggered,
           JackpotRevealArray, JackpotWonType)
};

}
