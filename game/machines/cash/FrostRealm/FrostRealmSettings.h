#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::FrostRealm {

struct FrostRealmSettings : MachineSettings {
    SETTING(Text, FrostRealmLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, FrostRealmConfigId, "FrostRealm")
    SETTING(Text, FrostRealmFreeGameConfigId, "FrostRealmFreeGame")
    SETTING(Text, FrostRealmIncrementStopSoundId)
    SETTING(Text, FrostRealmFreeGameIncrementLoopSoundId)
    SETTING(Text, FrostRealmFreeGameIntroLoopSoundId)
    SETTING(Text, FrostRealmHyperSpinInfoStr)
    SETTING_AT(BonusPairs, FrostRealmHyperSpinInfoDic, FrostRealmHyperSpinInfoStr)
    SETTING(Int, FrostRealmMinScattersForFreeGame)
    SETTING(Text, FrostRealmLightningSymbolId)
    SETTING(Text, FrostRealmWildSymbolId)
    SETTING(Text, FrostRealmScatterSymbolId)
    SETTING(Text, FrostRealmCoinLandSoundId)
    SETTING(Text, FrostRealmCoinDropSoundId)
    SETTING(Text, FrostRealmCoinShootSoundId)
    SETTING(Text, FrostRealmCoinRevealSoundId)
    SETTING(Text, FrostRealmBucketEmptySoundId)
    SETTING(Text, FrostRealmNumOfRows)
    SETTING_AT(Ints::CachedUnlessEmpty, FrostRealmNumOfRowsList, FrostRealmNumOfRows)
    SETTING(Text, FrostRealmBaseGameExtraParamKey)
    SETTING(Text, FrostRealmFreeGameExtraParamKey)
    SETTING(Text, FrostRealmHBMultiplierExtraParamKey)
    SETTING(Text, FrostRealmWildScatterSoundId)
    SETTING_AT(Texts, FrostRealmHyperSpinMultipliersStrArr, FrostRealmHyperSpinMultipliersStr)
};

inline FrostRealmSettings GameSettings() { return {Corvane::GameSettings()}; }

}
