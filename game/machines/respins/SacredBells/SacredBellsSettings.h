#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SacredBells {

struct SacredBellsSettings : MachineSettings {
    SETTING(Text, SacredBellsLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SacredBellsConfigId, "SacredBells")
    SETTING(Text, SacredBellsRespinSymbolId)
    SETTING(Text, SacredBellsRespinSetId)
    SETTING_AT(BonusPairs, SacredBellsHyperSpinInfoDic, SacredBellsHyperBonusInfoStr)
    SETTING(Text, SacredBellsIncrementStopSoundId)
    SETTING(Text, SacredBellsFreeGameIncrementLoopSoundId)
    SETTING(Text, SacredBellsFreeGameIntroLoopSoundId)
    SETTING(Text, SacredBellsHyperBonusInfoStr)
    SETTING(Text, SacredBellsExtraSpinsAudioId)
    SETTING(Text, SacredBellsBlankSymbolId)
    SETTING(Text, SacredBellsReplacementSymbolsIds)
    SETTING(Text, SacredBellsRespinSymbolThresholdsStr)
    SETTING(Text, SacredBellsCorRevealSoundId)
    SETTING(Text, SacredBellsAccProgressSoundId)
    SETTING(Text, SacredBellsRespinMusicLoopSoundId)
    SETTING(Text, SacredBellsCorUpgradeSoundId)
    SETTING(Text, SacredBellsCorCollectionSoundId)
    SETTING(Text, SacredBellsMachineBoosterSoundId)
    SETTING(Int, SacredBellsMaxNumOfRespinSymbols)
    SETTING(Int, SacredBellsPercentageLimit)
    SETTING_AT(ShortCouples::CachedAtOnce, SacredBellsRespinSymbolThresholdsList, SacredBellsRespinSymbolThresholdsStr)
};

inline SacredBellsSettings GameSettings() { return {Corvane::GameSettings()}; }

}
