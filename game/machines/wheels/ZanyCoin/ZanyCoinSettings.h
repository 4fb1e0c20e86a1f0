#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::ZanyCoin {

struct ZanyCoinSettings : MachineSettings {
    SETTING_AT(Text, ZanyCoinHyperSpinInfoStr, ZanyCoinHyperBonusSpinInfoStr)
    SETTING(Text, ZanyCoinLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ZanyCoinConfigId, "ZanyCoin")
    SETTING(Text, ZanyCoinFreeGameConfigId, "ZanyCoinFreeGame")
    SETTING(Text, ZanyCoinFreeGameIncrementLoopSoundId)
    SETTING(Text, ZanyCoinFreeGameIntroLoopSoundId)
    SETTING(Text, ZanyCoinIncrementStopSoundId)
    SETTING(Text, ZanyCoinFreeGameOutroAudioId)
    SETTING(Text, ZanyCoinExtraSpinsAudioId)
    SETTING(Text, ZanyCoinWheelSymbolLandingSoundId)
    SETTING(Text, ZanyCoinFeatureActiveSoundId)
    SETTING(Text, ZanyCoinlWheelSpinningLoopSoundId)
    SETTING(Text, ZanyCoinWheelStopSoundId)
    SETTING(Text, ZanyCoinFeatureRollupSoundId)
    SETTING(Text, ZanyCoinFeatureSelectionButtonFlashSoundId)
    SETTING(Text, ZanyCoinWheelSymbolId)
    SETTING(Text, ZanyCoinHBAnalyticsParam)
    SETTING(Text, ZanyCoinRespinsAnalyticsParam)
    SETTING(Text, ZanyCoinFeatureAnalyticsExtraParamPrefix)
    SETTING(Text, ZanyCoinFeatureStopsVOIdPrefix)
    SETTING_AT(Text, ZanyCoinHyperSpinMultipliersStr, ZanyCoinHyperBonusSpinMultipliersStr)
    SETTING(Int, ZanyCoinLeftWheelSpins)
    SETTING(Int, ZanyCoinRightWheelSpins)
    SETTING(Int, ZanyCoinFeatureTotalOffer)
    SETTING(Int, ZanyCoinFeatureStartIndex)
    SETTING(Int, ZanyCoinFreeSpinsTrigger)
    SETTING(Float, ZanyCoinLeftWheelSpinTime)
    SETTING(Float, ZanyCoinRightWheelSpinTime)
    SETTING_AT(BonusPairs, ZanyCoinHyperSpinInfoDic, ZanyCoinHyperBonusSpinInfoStr)
    SETTING_AT(Ints::CachedAtOnce, ZanyCoinHyperSpinMultipliersList, ZanyCoinHyperBonusSpinMultipliersStr)
};

inline ZanyCoinSettings GameSettings() { return {Corvane::GameSettings()}; }

}
