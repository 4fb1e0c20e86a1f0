#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::MooseBucks {

struct MooseBucksSettings : MachineSettings {
    SETTING(Text, MooseBucksLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, MooseBucksConfigId, "MooseBucks")
    SETTING(Text, MooseBucksFreeGameConfigId, "MooseBucksFreeGame")
    SETTING(Text, MooseBucksIncrementStopSoundId)
    SETTING(Text, MooseBucksFreeGameIncrementLoopSoundId)
    SETTING(Text, MooseBucksFreeGameIntroLoopSoundId)
    SETTING_AT(BonusPairs, MooseBucksHyperSpinInfoDic, MooseBucksHyperBonusInfoStr)
    SETTING(Text, MooseBucksHyperBonusInfoStr)
    SETTING_AT(Text, MooseBucksHyperBonusMultiplierInfoStr, MooseBucksHyperSpinMultipliersStr)
    SETTING(Text, MooseBucksBonusGameConfigId, "MooseBucksBonusGame")
    SETTING(Text, MooseBucksBonusGameIncrementLoopSoundId)
    SETTING(Text, MooseBucksGoldenMooseCollectSoundId)
    SETTING(Text, MooseBucksWildMultiplierPrefix)
    SETTING(Text, MooseBucksMooseSymbolId)
    SETTING(Text, MooseBucksMooseGoldSymbolId)
    SETTING(Text, MooseBucksBonusGameIntroLoop)
    SETTING_AT(Texts::Cached, MooseBucksHyperBonusSpinMultipliersArray, MooseBucksHyperSpinMultipliersStr)
};

inline MooseBucksSettings GameSettings() { return {Corvane::GameSettings()}; }

}
