#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct HarlequinKingSlotDataSTO : BaseSlotDataSTO {
    static constexpr int StarsInMeter = 3;

    // How many stars are in the free game's meter.
    int AccumulatedExtraFreeSpins = 0;

    FIELDS(HarlequinKingSlotDataSTO, BaseSlotDataSTO, AccumulatedExtraFreeSpins)
};

}
