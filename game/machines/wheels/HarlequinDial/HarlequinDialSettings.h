#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::HarlequinDial {

struct HarlequinDialSettings : MachineSettings {
    SETTING(Text, HarlequinDialLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, HarlequinDialConfigId, "HarlequinDial")
    SETTING(Text, HarlequinDialWheelSpinSoundId)
    SETTING(Text, HarlequinDialWheelSpinStopSoundId)
    SETTING(Text, HarlequinDialWheelWinTuneId)
    SETTING(Int, HarlequinDialWheelNumberOfSpins)
    SETTING(Float, HarlequinDialWheelSpinTimeSeconds)
    SETTING(Float, HarlequinDialWinAnimationTime)
};

inline HarlequinDialSettings GameSettings() { return {Corvane::GameSettings()}; }

}
