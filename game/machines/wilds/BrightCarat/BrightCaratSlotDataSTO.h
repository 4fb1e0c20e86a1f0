#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A symbol that multiplies each win of which it is part.
struct BrightCaratMultiplierMapInfo {
    std::string Location; // its reel and row, "2~1"
    int CurrentMultiplier = 0;
    int ResultIndex = 0; // its position on the strip

    FIELDS(BrightCaratMultiplierMapInfo, void, Location, CurrentMultiplier, ResultIndex)
};

struct BrightCaratSlotDataSTO : BaseSlotDataSTO {
    List<Ptr<BrightCaratMultiplierMapInfo>> MultiplierMapInfo;

    FIELDS(BrightCaratSlotDataSTO, BaseSlotDataSTO, MultiplierMapInfo)
};

}
