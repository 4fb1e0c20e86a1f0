#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct SwiftPotSlotDataSTO : BaseRespinSlotDataSTO {
    int FreeSpinsMultiplier = 0; // of all wins in the free game

    FIELDS(SwiftPotSlotDataSTO, BaseRespinSlotDataSTO, FreeSpinsMultiplier)
};

}
