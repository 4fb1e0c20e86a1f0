#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct BigTopRingSlotDataSTO : BaseRespinSlotDataSTO {
    std::string HoopSymbolId; // the symbol that burning hoops turn wild in this spin; empty without hoops
    bool IsCannonFire = false;
    std::string CannonFirePosition; // the reel and row on which a cannon has landed, "2@1"
    std::string CannonBlastMap;     // the cells that this cannon turns wild, "0@1,3@2,"

    FIELDS(BigTopRingSlotDataSTO, BaseRespinSlotDataSTO, HoopSymbolId, IsCannonFire, CannonFirePosition, CannonBlastMap)
};

}
