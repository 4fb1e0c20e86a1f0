/*
 * Names the loading screen and config of the machine, with defaults, and wraps the game-wide
 * settings to read them.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::ScorchPepperMax {

struct ScorchPepperMaxSettings : MachineSettings {
    SETTING(Text, ScorchPepperMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ScorchPepperMaxConfigId, "ScorchPepperMax")
};

inline ScorchPepperMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
