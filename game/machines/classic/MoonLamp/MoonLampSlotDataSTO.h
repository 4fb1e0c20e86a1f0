#pragma once
#include "game/machines/kit/cascade/CascadeRecords.h"

namespace Com::Velquor::Corvane::Backend {

// Its steps carry the rewards of their ingots.
struct MoonLampSlotDataSTO : CascadeSlotDataSTO {
    static constexpr const char *Explosion = "ML_EX", *SilverIngot = "ML_SI", *GoldIngot = "ML_GI", *Lamp = "ML_ML";

    FIELDS(MoonLampSlotDataSTO, CascadeSlotDataSTO)
};

}
