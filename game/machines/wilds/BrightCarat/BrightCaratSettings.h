#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::BrightCarat {

struct BrightCaratSettings : MachineSettings {
    SETTING(Text, BrightCaratLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, BrightCaratConfigId, "BrightCarat")
};

inline BrightCaratSettings GameSettings() { return {Corvane::GameSettings()}; }

}
