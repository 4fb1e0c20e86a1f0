#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct WheelSlotDataSTO : BaseSlotDataSTO {
    // The wedge at which the wheel stops. Empty if the spin hasn't won the wheel.
    std::string WheelWedgeVoId;

    FIELDS(WheelSlotDataSTO, BaseSlotDataSTO, WheelWedgeVoId)
};

}
