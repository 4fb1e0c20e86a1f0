#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SnapBlaze {

struct SnapBlazeSettings : MachineSettings {
    SETTING(Text, SnapBlazeLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SnapBlazeConfigId, "SnapBlaze")
    SETTING(Text, SnapBlazeFreeGameConfigId, "SnapBlazeFreeGame")
    SETTING(Text, SnapBlazeFreeGameIncrementLoopSoundId)
    SETTING(Text, SnapBlazeFreeGameIntroLoopSoundId)
    SETTING(Text, SnapBlazeIncrementStopSoundId)
    SETTING(Text, SnapBlazeWheelLoopSoundId)
    SETTING(Text, SnapBlazeWheelWinSoundId)
    SETTING(Text, SnapBlazeSpecialSymbolLandSoundId)
    SETTING(Text, SnapBlazeJackpotSymbolId)
    SETTING(Text, SnapBlazeMegaWheelSymbolId)
    SETTING(Int, SnapBlazeNumberOfWheelSpins)
    SETTING(Int, SnapBlazeAutomaticWheelStartTime)
    SETTING(Float, SnapBlazeWheelSpinTime)
};

inline SnapBlazeSettings GameSettings() { return {Corvane::GameSettings()}; }

}
