#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::TripleIngotMax {

struct TripleIngotMaxSettings : MachineSettings {
    SETTING(Text, TripleIngotMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, TripleIngotMaxConfigId, "TripleIngotMax")
};

inline TripleIngotMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
