#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct SugarPawsSlotDataSTO : BaseSlotDataSTO {
    int NumberOfWilds = 0;
    std::string WildMap; // the cells of the wilds that the cats throw, "0@1,3@2"

    FIELDS(SugarPawsSlotDataSTO, BaseSlotDataSTO, NumberOfWilds, WildMap)
};

}
