#pragma once
#include "game/machines/wheels/WheelSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct LuckDialSlotDataSTO : WheelSlotDataSTO {
    bool IsDoubleBetEnabled = false;

    FIELDS(LuckDialSlotDataSTO, WheelSlotDataSTO, IsDoubleBetEnabled)
};

}
