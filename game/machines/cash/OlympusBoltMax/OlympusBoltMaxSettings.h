#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::OlympusBoltMax {

struct OlympusBoltMaxSettings : MachineSettings {
    SETTING(Text, OlympusBoltMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, OlympusBoltMaxConfigId, "OlympusBoltMax")
    SETTING(Text, OlympusBoltMaxFreeGameConfigId, "OlympusBoltMaxFreeGame")
    SETTING(Text, OlympusBoltMaxIncrementStopSoundId)
    SETTING(Text, OlympusBoltMaxFreeGameIncrementLoopSoundId)
    SETTING(Text, OlympusBoltMaxFreeGameIntroLoopSoundId)
    SETTING(Text, OlympusBoltMaxHyperSpinInfoStr)
    SETTING_AT(BonusPairs, OlympusBoltMaxHyperSpinInfoDic, OlympusBoltMaxHyperSpinInfoStr)
    SETTING(Text, OlympusBoltMaxAnalyticsExtraParam)
    SETTING(Text, OlympusBoltMaxReelExpandSoundId)
    SETTING(Text, OlympusBoltMaxLightningSoundId)
    SETTING(Text, OlympusBoltMaxHBSpinMultipliersStr)
    SETTING(Text, OlympusBoltMaxCoinSymbolId)
    SETTING_AT(Texts::Cached, OlympusBoltMaxHBSpinMultipliersArray, OlympusBoltMaxHBSpinMultipliersStr)
};

inline OlympusBoltMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
