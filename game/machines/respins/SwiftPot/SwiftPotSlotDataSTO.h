#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct SwiftPotSlotDataSTO : BaseRespinSlotDataSTO {
    int FreeSpinsMultiplier = 0; // multiplies all wins of the free game

    FIELDS(SwiftPotSlotDataSTO, BaseRespinSlotDataSTO, FreeSpinsMultiplier)
};

}
