/*
 * Gives this machine's code typed, named access to its settings. An entry made with SETTING_AT
 * names another entry as its source, so the two names have to change together.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::CrimsonCount {

struct CrimsonCountSettings : MachineSettings {
    SETTING(Text, CrimsonCountLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, CrimsonCountConfigId, "CrimsonCount")
    SETTING(Text, CrimsonCountFreeGameConfigId, "CrimsonCountFreeGame")
    SETTING(Text, CrimsonCountRespinReelSetId)
    SETTING(Text, CrimsonCountHyperSpinInfoStr)
    SETTING_AT(BonusPairs, CrimsonCountHyperSpinInfoDic, CrimsonCountHyperSpinInfoStr)
    SETTING(Text, CrimsonCountIncrementStopSoundId)
    SETTING(Text, CrimsonCountFreeGameIncrementLoopSoundId)
    SETTING(Text, CrimsonCountFreeGameIntroLoopSoundId)
    SETTING(Text, CrimsonCountBatSymbolId)
    SETTING(Text, CrimsonCountCastleSymbolId)
    SETTING(Text, CrimsonCountAnalyticsRespinExtraParam)
    SETTING(Text, CrimsonCountAnalyticsFreeGameExtraParam)
    SETTING(Text, CrimsonCountCoinShootSoundId)
    SETTING(Text, CrimsonCountCoinCollectionSoundId)
    SETTING(Text, CrimsonCountVampireAwakeSoundId)
    SETTING(Text, CrimsonCountStickSymbolSoundId)
    SETTING(Int, CrimsonCountMaxRespinSymbols)
    SETTING(Texts, CrimsonCountHyperSpinMultipliersStr)
};

/* Wraps the general settings in this machine's type, so code in this namespace can call
   GameSettings() without a qualifier. The `Corvane::` in the body is needed, as a plain call would
   find this function again and recurse. */
inline CrimsonCountSettings GameSettings() { return {Corvane::GameSettings()}; }

}
