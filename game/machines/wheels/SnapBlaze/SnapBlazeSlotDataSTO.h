#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct SnapBlazeSlotDataSTO : BaseSlotDataSTO {
    // Empty unless the spin has won the wheel.
    std::string WheelWedgeVoId;

    FIELDS(SnapBlazeSlotDataSTO, BaseSlotDataSTO, WheelWedgeVoId)
};

}
