#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct CorvaneJackpotsSlotDataSTO : BaseSlotDataSTO {
    std::string StickyMap;       // the free game's jackpot symbols, "2@1,3@0"
    bool ResetStickyMap = false; // whether they are released after this spin

    FIELDS(CorvaneJackpotsSlotDataSTO, BaseSlotDataSTO, StickyMap, ResetStickyMap)
};

}
