#pragma once
#include "game/machines/kit/cascade/CascadeRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The reply of this machine. Each cascade step's `WildFeatureInfo`, an old name, has the rewards of the ingots that burst in it.
struct MoonLampSlotDataSTO : CascadeSlotDataSTO {
    static constexpr const char *Explosion = "ML_EX", *SilverIngot = "ML_SI", *GoldIngot = "ML_GI", *Lamp = "ML_ML";

    FIELDS(MoonLampSlotDataSTO, CascadeSlotDataSTO)
};

}
