#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct BigTopRingSlotDataSTO : BaseRespinSlotDataSTO {
    std::string HoopSymbolId; // all symbols with this id turn wild
    bool IsCannonFire = false;
    std::string CannonFirePosition; // reel and row, "2@1"
    std::string CannonBlastMap;     // the cells that the cannon turns wild, "0@1,3@2,"

    FIELDS(BigTopRingSlotDataSTO, BaseRespinSlotDataSTO, HoopSymbolId, IsCannonFire, CannonFirePosition, CannonBlastMap)
};

}
