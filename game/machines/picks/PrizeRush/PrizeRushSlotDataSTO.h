#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct PrizeRushSlotDataSTO : BaseSlotDataSTO {
    std::string RevealSymbolId; // what each reveal symbol shows and counts as
    int HyperBonusMultiplier = 0;
    std::string JackpotPlacementMap; // the cells that a jackpot symbol covers in this spin, "2@1,3@0,"

    FIELDS(PrizeRushSlotDataSTO, BaseSlotDataSTO, RevealSymbolId, HyperBonusMultiplier, JackpotPlacementMap)
};

}
