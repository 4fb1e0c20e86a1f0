#pragma once
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

struct PrizeRushSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    std::string RevealSymbolId;      // the symbol that all placeholders ("reveal symbols") of this spin become
    std::string JackpotPlacementMap; // the cells covered by cups, which win jackpots: "2@1,3@0,"

    FIELDS(PrizeRushSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, RevealSymbolId, JackpotPlacementMap)
};

}
