#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::TripleIngot {

struct TripleIngotSettings : MachineSettings {
    SETTING(Text, TripleIngotLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, TripleIngotConfigId, "TripleIngot")
};

inline TripleIngotSettings GameSettings() { return {Corvane::GameSettings()}; }

}
