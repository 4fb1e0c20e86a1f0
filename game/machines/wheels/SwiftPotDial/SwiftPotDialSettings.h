#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SwiftPotDial {

struct SwiftPotDialSettings : MachineSettings {
    SETTING(Text, SwiftPotDialLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SwiftPotDialConfigId, "SwiftPotDial")
    SETTING(Text, SwiftPotDialHyperSpinInfoStr)
    SETTING(Text, SwiftPotDialFreeGameConfigId, "SwiftPotDialFreeGame")
    SETTING(Text, SwiftPotDialFreeGameIncrementLoopSoundId)
    SETTING(Text, SwiftPotDialFreeGameIntroLoopSoundId)
    SETTING(Text, SwiftPotDialIncrementStopSoundId)
    SETTING(Text, SwiftPotDialFreeGameOutroAudioId)
    SETTING(Text, SwiftPotDialExtraSpinsAudioId)
    SETTING(Text, SwiftPotDialSpecialSymbolLandingSoundId)
    SETTING(Text, SwiftPotDialWheelLoopSoundId)
    SETTING(Text, SwiftPotDialWheelWinSoundId)
    SETTING(Text, SwiftPotDialSwiftPotSymbolId)
    SETTING(Text, SwiftPotDialMaxWheelSymbolId)
    SETTING(Text, SwiftPotDialCashFeatureAnalyticsParam)
    SETTING(Text, SwiftPotDialSwiftPotFeatureAnalyticsParam)
    SETTING(Text, SwiftPotDialWildXFeatureAnalyticsParam)
    SETTING(Text, SwiftPotDialSuperWheelFeatureAnalyticsParam)
    SETTING(Text, SwiftPotDialHBAnalyticsParam)
    SETTING(Text, SwiftPotDialHyperSpinMultipliersStr)
    SETTING(Int, SwiftPotDialNumOfFeatureWheelSpins)
    SETTING(Int, SwiftPotDialNumOfFeatureInnerWheelSpins)
    SETTING(Float, SwiftPotDialFeatureWheelSpinTime)
    SETTING(Float, SwiftPotDialFeatureInnerWheelSpinTime)
    SETTING(Float, SwiftPotDialFeatureSpecificInnerWheelSpinTime)
    SETTING_AT(BonusPairs, SwiftPotDialHyperSpinInfoDic, SwiftPotDialHyperSpinInfoStr)
    SETTING_AT(Ints::CachedAtOnce, SwiftPotDialHyperSpinMultipliersList, SwiftPotDialHyperSpinMultipliersStr)
};

inline SwiftPotDialSettings GameSettings() { return {Corvane::GameSettings()}; }

}
