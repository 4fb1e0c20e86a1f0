#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A symbol of the result that multiplies the wins it is part of.
struct BrightCaratMultiplierMapInfo {
    std::string Location; // "reel~row"
    int CurrentMultiplier = 0;
    int ResultIndex = 0; // its position on the strip

    FIELDS(BrightCaratMultiplierMapInfo, void, Location, CurrentMultiplier, ResultIndex)
};

struct BrightCaratSlotDataSTO : BaseSlotDataSTO {
    List<Ptr<BrightCaratMultiplierMapInfo>> MultiplierMapInfo;

    FIELDS(BrightCaratSlotDataSTO, BaseSlotDataSTO, MultiplierMapInfo)
};

}
