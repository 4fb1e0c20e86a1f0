#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SilkThrone {

struct SilkThroneSettings : MachineSettings {
    SETTING(Text, SilkThroneLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SilkThroneConfigId, "SilkThrone")
    SETTING(Text, SilkThroneFreeGameConfigId, "SilkThroneFreeGame")
    SETTING(Text, SilkThroneRespinSymbolId)
    SETTING(Text, SilkThroneRespinReelSetId)
    SETTING(Text, SilkThroneHyperSpinInfoStr)
    SETTING_AT(BonusPairs, SilkThroneHyperSpinInfoDic, SilkThroneHyperSpinInfoStr)
    SETTING(Text, SilkThroneIncrementStopSoundId)
    SETTING(Text, SilkThroneFreeGameIncrementLoopSoundId)
    SETTING(Text, SilkThroneFreeGameIntroLoopSoundId)
    SETTING(Text, SilkThroneAnalyticsRespinModeBG)
    SETTING(Text, SilkThroneAnalyticsRespinModeFG)
    SETTING(Text, SilkThroneAnalyticsRespinSuffix)
    SETTING(Text, SilkThroneFreeGameOutroAudioId)
    SETTING(Text, SilkThroneExtraSpinsAudioId)
    SETTING(Text, SilkThroneFixedRespinSymbolIndexStr)
    SETTING(Text, SilkThroneRandomNonRespinSymbolIdsStr)
    SETTING(Text, SilkThroneRevealSymbolId)
    SETTING(Text, SilkThroneScatterLandingSoundId)
    SETTING(Text, SilkThroneOrbLandingSoundId)
    SETTING(Text, SilkThroneDoorSoundId)
    SETTING(Text, SilkThroneRespinCollectionSoundId)
    SETTING(Int, SilkThroneMaxNumOfRespinSymbols)
    SETTING(Int, SilkThroneNonWinRespinSymbolPrize)
    SETTING_AT(Shorts::CachedAtOnce, SilkThroneFixedRespinSymbolIndices, SilkThroneFixedRespinSymbolIndexStr)
    SETTING_AT(Texts::CachedAtOnce, SilkThroneRandNonRespinSymbolIds, SilkThroneRandomNonRespinSymbolIdsStr)
};

inline SilkThroneSettings GameSettings() { return {Corvane::GameSettings()}; }

}
