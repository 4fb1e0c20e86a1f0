/*
 * Names the settings of the four-window machine. The loading screen and config ids have defaults
 * here; the jackpot sound and the two seven symbols have none.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::ScorchPepperStack {

struct ScorchPepperStackSettings : MachineSettings {
    SETTING(Text, ScorchPepperStackLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ScorchPepperStackConfigId, "ScorchPepperStack")
    SETTING(Text, ScorchPepperStackJackpotWinSoundId)
    SETTING(Text, ScorchPepperStackYellowSevenSymbolId)
    SETTING(Text, ScorchPepperStackRedSevenSymbolId)
};

inline ScorchPepperStackSettings GameSettings() { return {Corvane::GameSettings()}; }

}
