#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::LuckDial {

struct LuckDialSettings : MachineSettings {
    SETTING(Text, LuckDialLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, LuckDialConfigId, "LuckDial")
    SETTING(Text, LuckDialWheelLoopSoundId)
    SETTING(Text, LuckDialWheelWinSoundId)
    SETTING(Int, LuckDialNumberOfWheelSpins)
    SETTING(Int, LuckDialAutomaticWheelStartTime)
    SETTING(Float, LuckDialWheelSpinTime)
};

inline LuckDialSettings GameSettings() { return {Corvane::GameSettings()}; }

}
