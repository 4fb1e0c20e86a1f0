/*
 * Gives the machine typed access to its loading screen and config ids, layered over the game-wide
 * settings.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::ScorchPepper {

struct ScorchPepperSettings : MachineSettings {
    SETTING(Text, ScorchPepperLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ScorchPepperConfigId, "ScorchPepper")
};

inline ScorchPepperSettings GameSettings() { return {Corvane::GameSettings()}; }

}
