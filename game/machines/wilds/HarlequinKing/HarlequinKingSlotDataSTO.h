#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct HarlequinKingSlotDataSTO : BaseSlotDataSTO {
    static constexpr int StarsInMeter = 3;

    // How many stars the player has in the free game's meter. A full meter gives him more free spins.
    int AccumulatedExtraFreeSpins = 0;

    FIELDS(HarlequinKingSlotDataSTO, BaseSlotDataSTO, AccumulatedExtraFreeSpins)
};

}
