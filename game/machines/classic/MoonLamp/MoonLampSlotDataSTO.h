#pragma once
#include "game/machines/kit/cascade/CascadeRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The reply to a spin. It has a `WildFeatureInfo` for each step of the cascade. This also lists what ingots, a kind of symbol, have won by
// bursting in that step.
struct MoonLampSlotDataSTO : CascadeSlotDataSTO {
    static constexpr const char *Explosion = "ML_EX", *SilverIngot = "ML_SI", *GoldIngot = "ML_GI", *Lamp = "ML_ML";

    FIELDS(MoonLampSlotDataSTO, CascadeSlotDataSTO)
};

}
