#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::CorvaneWheel {

struct CorvaneWheelSettings : MachineSettings {
    SETTING(Text, CorvaneWheelLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, CorvaneWheelConfigId, "CorvaneWheel")
    SETTING(Text, CorvaneWheelWheelSpinSoundId)
    SETTING(Text, CorvaneWheelWheelWinTuneId)
    SETTING(Int, CorvaneWheelWheelNumberOfSpins)
    SETTING(Float, CorvaneWheelWheelSpinTimeSeconds)
    SETTING(Float, CorvaneWheelWinAnimationTime)
};

inline CorvaneWheelSettings GameSettings() { return {Corvane::GameSettings()}; }

}
