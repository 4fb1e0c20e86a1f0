#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::JazzCellar {

struct JazzCellarSettings : MachineSettings {
    SETTING(Text, JazzCellarLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, JazzCellarConfigId, "JazzCellar")
    SETTING(Text, JazzCellarFreeGameConfigId, "JazzCellarFreeGame")
    SETTING(Text, JazzCellarIncrementStopSoundId)
    SETTING(Text, JazzCellarFreeGameIncrementLoopSoundId)
    SETTING(Text, JazzCellarFreeGameIntroLoopSoundId)
    SETTING(Text, JazzCellarHyperSpinInfoStr)
    SETTING_AT(BonusPairs, JazzCellarHyperSpinInfoDic, JazzCellarHyperSpinInfoStr)
    SETTING(Text, JazzCellarHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, JazzCellarHyperSpinMultipliersList, JazzCellarHyperSpinMultipliersStr)
    SETTING(Text, JazzCellarFreeGameTransitionEnterSoundId)
    SETTING(Text, JazzCellarFreeGameTransitionExitSoundId)
    SETTING(Text, JazzCellarExtraSpinsAwardSoundId)
    SETTING(Text, JazzCellarBonusAttentionSoundIdPrefix)
    SETTING(Text, JazzCellarBonusWinSoundIdPrefix)
    SETTING(Text, JazzCellarFreeIntroWildSkinPrefix)
    SETTING(Text, JazzCellarFreeIntroBonusSkinPrefix)
    SETTING(Text, JazzCellarBonusSymbolPrefix)
    SETTING(Text, JazzCellarExtraAnalyticsBasePrefix)
    SETTING(Text, JazzCellarExtraAnalyticsFreePrefix)
    SETTING(Text, JazzCellarSkeletonWinAnimationName)
};

inline JazzCellarSettings GameSettings() { return {Corvane::GameSettings()}; }

}
