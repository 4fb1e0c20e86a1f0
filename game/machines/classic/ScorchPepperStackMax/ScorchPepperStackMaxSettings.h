/*
 * Names the loading screen and config with defaults, plus a minimum bet without one, on top of the
 * game-wide settings.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::ScorchPepperStackMax {

struct ScorchPepperStackMaxSettings : MachineSettings {
    SETTING(Text, ScorchPepperStackMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ScorchPepperStackMaxConfigId, "ScorchPepperStackMax")
    SETTING(Long, ScorchPepperStackMaxMinBetAmount)
};

inline ScorchPepperStackMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
