#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

struct MooseMaxTroveSettings : MachineSettings {
    SETTING(Text, MooseMaxTroveLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, MooseMaxTroveConfigId, "MooseMaxTrove")
    SETTING(Text, MooseMaxTroveFreeGameConfigId, "MooseMaxTroveFreeGame")
    SETTING(Text, MooseMaxTroveIncrementStopSoundId)
    SETTING(Text, MooseMaxTroveFreeGameIncrementLoopSoundId)
    SETTING(Text, MooseMaxTroveFreeGameIntroLoopSoundId)
    SETTING_AT(Text, MooseMaxTroveHyperSpinInfoStr, MooseMaxTroveHBSpinInfoStr)
    SETTING_AT(BonusPairs, MooseMaxTroveHyperSpinInfoDic, MooseMaxTroveHBSpinInfoStr)
    SETTING_AT(Longs::CachedUnlessEmpty, MooseMaxTroveAdditionalBetList, MooseMaxTroveAdditionalBetsArr)
    SETTING(Text, MooseMaxTroveMooseCollectSoundId)
    SETTING(Text, MooseMaxTroveMooseLandingSoundId)
    SETTING(Text, MooseMaxTroveMooseShootSoundId)
    SETTING(Text, MooseMaxTroveEHSSelectionSoundId)
    SETTING(Text, MooseMaxTroveMWLandingSoundId)
    SETTING(Text, MooseMaxTroveMWSpinningSoundId)
    SETTING(Text, MooseMaxTroveRowUnlockSoundId)
    SETTING(Text, MooseMaxTroveScatterLandingSoundId)
    SETTING(Text, MooseMaxTroveWildLandingSoundId)
    SETTING(Text, MooseMaxTroveWildSymbolId)
    SETTING(Text, MooseMaxTroveMooseSymbolId)
    SETTING(Text, MooseMaxTroveGoldenMooseSymbolId)
    SETTING(Text, MooseMaxTroveScatterStatueSymbolId)
    SETTING(Text, MooseMaxTroveScatterEagleSymbolId)
    SETTING(Text, MooseMaxTroveLockedSymbolId)
    SETTING_AT(Text, MooseMaxTroveAdditionalBetsArrStr, MooseMaxTroveAdditionalBetsArr)
    SETTING(Text, MooseMaxTroveHBMAnalyticsExtraParam)
    SETTING(Text, MooseMaxTroveUNRAnalyticsExtraParam)
    SETTING(Text, MooseMaxTroveEHSAnalyticsExtraParam)
    SETTING(Int, MooseMaxTroveEnhancedExtraMooseCount)
    SETTING(Int, MooseMaxTroveEnhancedExtraWildCount)
    SETTING(Int, MooseMaxTroveEnhancedWinSpinExtraBet)
    SETTING(Int, MooseMaxTroveEnhancedWildsExtraBet)
    SETTING(Int, MooseMaxTroveEnhancedMooseExtraBet)
    SETTING(Int, MooseMaxTroveMaxMooseCountForMeter)

    const TextMap& MooseMaxTroveLandingSoundDict() const {
        return LandingSounds(
            "MooseMaxTrove", SettingKind::Keep::AtOnce,
            {{"Wild", "Wild"}, {"Moose", "Moose"}, {"GoldenMoose", "Moose"}, {"ScatterStatue", "Scatter"}, {"ScatterEagle", "Scatter"}});
    }
};

inline MooseMaxTroveSettings GameSettings() { return {Corvane::GameSettings()}; }

}
