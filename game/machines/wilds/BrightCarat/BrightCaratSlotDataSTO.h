#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A symbol that multiplies each win of which it is part.
struct BrightCaratMultiplierMapInfo {
    std::string Location; // the symbol's reel and row, "2~1"
    int CurrentMultiplier = 0;
    int ResultIndex = 0; // the symbol's position on the strip

    FIELDS(BrightCaratMultiplierMapInfo, void, Location, CurrentMultiplier, ResultIndex)
};

struct BrightCaratSlotDataSTO : BaseSlotDataSTO {
    List<Ptr<BrightCaratMultiplierMapInfo>> MultiplierMapInfo;

    FIELDS(BrightCaratSlotDataSTO, BaseSlotDataSTO, MultiplierMapInfo)
};

}
