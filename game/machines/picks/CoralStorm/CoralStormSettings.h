#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::CoralStorm {

struct CoralStormSettings : MachineSettings {
    SETTING(Text, CoralStormConfigId, "CoralStorm")
    SETTING(Text, CoralStormFreeGameConfigId, "CoralStormFreeGame")
    SETTING(Text, CoralStormLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, CoralStormIncrementStopSoundId)
    SETTING(Text, CoralStormFreeGameIncrementLoopSoundId)
    SETTING(Text, CoralStormFreeGameIntroLoopSoundId)
    SETTING(Text, CoralStormHyperSpinInfoStr)
    SETTING_AT(BonusPairs, CoralStormHyperSpinInfoDic, CoralStormHyperSpinInfoStr)
    SETTING(Text, CoralStormFreeGameCompleteIntroSoundId)
    SETTING(Text, CoralStormFreeGameOutro)
    SETTING(Text, CoralStormHyperBonusPopupConfirmSoundId)
    SETTING(Text, CoralStormHyperBonusPopupEnterSoundId)
    SETTING(Text, CoralStormHyperBonusPopupSelectSoundId)
    SETTING(Text, CoralStormMusicHyperBonusPopupSoundId)
    SETTING(Text, CoralStormProgressiveSymbol)
};

inline CoralStormSettings GameSettings() { return {Corvane::GameSettings()}; }

}
