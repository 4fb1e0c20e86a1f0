#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::FalconDisc {

struct FalconDiscSettings : MachineSettings {
    SETTING(Text, FalconDiscLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, FalconDiscConfigId, "FalconDisc")
    SETTING(Text, FalconDiscFreeGameConfigId, "FalconDiscFreeGame")
    SETTING(Text, FalconDiscIncrementStopSoundId)
    SETTING(Text, FalconDiscFreeGameIncrementLoopSoundId)
    SETTING(Text, FalconDiscFreeGameIntroLoopSoundId)
    SETTING(Text, FalconDiscHyperSpinInfoStr)
    SETTING_AT(BonusPairs, FalconDiscHyperSpinInfoDic, FalconDiscHyperSpinInfoStr)
    SETTING(Text, FalconDiscFreeGameOutroAudioId)
    SETTING(Text, FalconDiscOrbSymbolId)
    SETTING(Text, FalconDiscOrbLandingSoundId)
    SETTING(Text, FalconDiscOrbDissolveSoundId)
};

inline FalconDiscSettings GameSettings() { return {Corvane::GameSettings()}; }

}
