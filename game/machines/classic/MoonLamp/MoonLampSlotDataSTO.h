#pragma once
#include "game/machines/kit/cascade/CascadeRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The reply of this machine. For each step of the cascade it has a `WildFeatureInfo`, which also lists the rewards of the ingots that burst
// in the step.
struct MoonLampSlotDataSTO : CascadeSlotDataSTO {
    static constexpr const char *Explosion = "ML_EX", *SilverIngot = "ML_SI", *GoldIngot = "ML_GI", *Lamp = "ML_ML";

    FIELDS(MoonLampSlotDataSTO, CascadeSlotDataSTO)
};

}
