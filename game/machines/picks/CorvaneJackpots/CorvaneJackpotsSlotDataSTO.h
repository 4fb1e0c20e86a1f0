#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct CorvaneJackpotsSlotDataSTO : BaseSlotDataSTO {
    std::string StickyMap;       // the cells in which the free game's jackpot symbols stick: "2@1,3@0"
    bool ResetStickyMap = false; // whether the next spin removes the symbols that stick

    FIELDS(CorvaneJackpotsSlotDataSTO, BaseSlotDataSTO, StickyMap, ResetStickyMap)
};

}
