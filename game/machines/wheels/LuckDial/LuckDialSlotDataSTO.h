#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct LuckDialSlotDataSTO : BaseSlotDataSTO {
    bool IsDoubleBetEnabled = false;
    // Empty unless the spin has won the wheel.
    std::string WheelWedgeVoId;

    FIELDS(LuckDialSlotDataSTO, BaseSlotDataSTO, IsDoubleBetEnabled, WheelWedgeVoId)
};

}
