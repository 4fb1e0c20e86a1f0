#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::OlympusBolt {

struct OlympusBoltSettings : MachineSettings {
    SETTING(Text, OlympusBoltLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, OlympusBoltConfigId, "OlympusBolt")
    SETTING(Text, OlympusBoltFreeGameConfigId, "OlympusBoltFreeGame")
    SETTING(Text, OlympusBoltIncrementStopSoundId)
    SETTING(Text, OlympusBoltFreeGameIncrementLoopSoundId)
    SETTING(Text, OlympusBoltHyperSpinInfoStr)
    SETTING_AT(ShortBonusPairs::CachedAtOnce, OlympusBoltHyperSpinInfoDic, OlympusBoltHyperSpinInfoStr)
    SETTING(Text, OlympusBoltReelExpandSoundId)
    SETTING(Text, OlympusBoltHyperSpinMultipliersStr)
    SETTING(Text, OlympusBoltHyperBonusPopupConfirmSoundId)
    SETTING(Text, OlympusBoltHyperBonusPopupEnterSoundId)
    SETTING(Text, OlympusBoltHyperBonusPopupSelectSoundId)
    SETTING(Text, OlympusBoltCoinSymbolSoundId)
    SETTING_AT(Shorts::CachedAtOnce, OlympusBoltHyperSpinMultipliersList, OlympusBoltHyperSpinMultipliersStr)
};

inline OlympusBoltSettings GameSettings() { return {Corvane::GameSettings()}; }

}
