#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::NeonBayDial {

struct NeonBayDialSettings : MachineSettings {
    SETTING(Text, NeonBayDialLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, NeonBayDialConfigId, "NeonBayDial")
    SETTING(Text, NeonBayDialFreeGameConfigId, "NeonBayDialFreeGame")
    SETTING(Text, NeonBayDialFreeGameIncrementLoopSoundId)
    SETTING(Text, NeonBayDialFreeGameIntroLoopSoundId)
    SETTING(Text, NeonBayDialIncrementStopSoundId)
    SETTING(Text, NeonBayDialEFSAwardsSoundId)
    SETTING(Text, NeonBayDialFSIncrementSoundPrefix)
    SETTING(Text, NeonBayDialWheelLoopSoundId)
    SETTING(Text, NeonBayDialWheelWinSoundId)
    SETTING(Text, NeonBayDialFSWildLockSoundId)
    SETTING(Text, NeonBayDialHyperSpinInfoStr)
    SETTING(Text, NeonBayDialExtraFreeSpinSymbolId)
    SETTING(Text, NeonBayDialWildSymbolId)
    SETTING(Text, NeonBayDialWildOverlaySymbolId)
    SETTING(Text, NeonBayDialWildMultiplierOverlayPrefix)
    SETTING(Int, NeonBayDialNumberOfWheelSpins)
    SETTING(Float, NeonBayDialWheelSpinTime)
    SETTING_AT(BonusPairs, NeonBayDialHyperSpinInfoDic, NeonBayDialHyperSpinInfoStr)
};

inline NeonBayDialSettings GameSettings() { return {Corvane::GameSettings()}; }

}
