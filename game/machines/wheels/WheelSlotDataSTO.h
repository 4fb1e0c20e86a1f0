#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A reply of a WheelMachineView.
struct WheelSlotDataSTO : BaseSlotDataSTO {
    // Empty unless the spin has won the wheel.
    std::string WheelWedgeVoId;

    FIELDS(WheelSlotDataSTO, BaseSlotDataSTO, WheelWedgeVoId)
};

}
