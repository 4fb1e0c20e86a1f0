#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::PeakPrize {

struct PeakPrizeSettings : MachineSettings {
    SETTING(Text, PeakPrizeLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, PeakPrizeConfigId, "PeakPrize")
    SETTING(Text, PeakPrizeSpinMusicLoopId)
};

inline PeakPrizeSettings GameSettings() { return {Corvane::GameSettings()}; }

}
