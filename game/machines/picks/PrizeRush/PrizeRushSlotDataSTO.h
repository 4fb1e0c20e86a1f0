#pragma once
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

struct PrizeRushSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    std::string RevealSymbolId;      // what each reveal symbol, a placeholder, shows and counts as
    std::string JackpotPlacementMap; // the cells that a cup covers in this spin: "2@1,3@0,"

    FIELDS(PrizeRushSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, RevealSymbolId, JackpotPlacementMap)
};

}
