#pragma once
#include "game/machines/kit/cascade/CascadeRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The reply to a spin. Ingots, a kind of symbol, win coins or free spins by bursting in a cascade. `WildFeatureInfos` lists these wins for
// each step.
struct MoonLampSlotDataSTO : CascadeSlotDataSTO {
    static constexpr const char *Explosion = "ML_EX", *SilverIngot = "ML_SI", *GoldIngot = "ML_GI", *Lamp = "ML_ML";

    FIELDS(MoonLampSlotDataSTO, CascadeSlotDataSTO)
};

}
