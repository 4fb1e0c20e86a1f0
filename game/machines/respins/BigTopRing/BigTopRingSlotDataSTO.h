#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct BigTopRingSlotDataSTO : BaseRespinSlotDataSTO {
    std::string HoopSymbolId; // all of this kind are wild
    bool IsCannonFire = false;
    std::string CannonFirePosition; // "2@1"
    std::string CannonBlastMap;     // the cells that it turns into wilds, "0@1,3@2,"

    FIELDS(BigTopRingSlotDataSTO, BaseRespinSlotDataSTO, HoopSymbolId, IsCannonFire, CannonFirePosition, CannonBlastMap)
};

}
