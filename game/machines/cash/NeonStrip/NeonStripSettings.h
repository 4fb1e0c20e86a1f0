/*
 * Gives the machine's code typed access to its settings. Two of the texts are also read in parsed
 * form, as pairs and as a list.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::NeonStrip {

/* NeonStripHyperSpinInfoStr and NeonStripHyperSpinInfoDic both read NeonStripHyperBonusInfoStr, so
   a change to that setting affects both. NeonStripAnalyticsExtraParam is a format that is filled
   with the chip count or "N/A", and then with the multiplier. */
struct NeonStripSettings : MachineSettings {
    SETTING(Text, NeonStripLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, NeonStripConfigId, "NeonStrip")
    SETTING(Text, NeonStripFreeGameConfigId, "NeonStripFreeGame")
    SETTING(Text, NeonStripIncrementStopSoundId)
    SETTING(Text, NeonStripFreeGameIncrementLoopSoundId)
    SETTING_AT(Text, NeonStripHyperSpinInfoStr, NeonStripHyperBonusInfoStr)
    SETTING_AT(BonusPairs, NeonStripHyperSpinInfoDic, NeonStripHyperBonusInfoStr)
    SETTING(Text, NeonStripAnalyticsExtraParam)
    SETTING(Text, NeonStripHyperBonusMultiplierStr)
    SETTING(Text, NeonStripChipSymbolId)
    SETTING(Text, NeonStripChipsStackingSoundId)
    SETTING_AT(Texts::Cached, NeonStripHBSpinMultipliersArray, NeonStripHyperBonusMultiplierStr)
};

inline NeonStripSettings GameSettings() { return {Corvane::GameSettings()}; }

}
