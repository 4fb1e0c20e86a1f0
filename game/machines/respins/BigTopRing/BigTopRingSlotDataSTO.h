#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct BigTopRingSlotDataSTO : BaseRespinSlotDataSTO {
    std::string HoopSymbolId; // the hoops turn all symbols with this id wild
    bool IsCannonFire = false;
    std::string CannonFirePosition; // the cannon's reel and row, "2@1"
    std::string CannonBlastMap;     // the cells that the cannon turns wild, "0@1,3@2,"

    FIELDS(BigTopRingSlotDataSTO, BaseRespinSlotDataSTO, HoopSymbolId, IsCannonFire, CannonFirePosition, CannonBlastMap)
};

}
