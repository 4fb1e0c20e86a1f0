#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::MooseMax {

struct MooseMaxSettings : MachineSettings {
    SETTING(Text, MooseMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, MooseMaxConfigId, "MooseMax")
    SETTING(Text, MooseMaxFreeGameConfigId, "MooseMaxFreeGame")
    SETTING(Text, MooseMaxIncrementStopSoundId)
    SETTING(Text, MooseMaxFreeGameIncrementLoopSoundId)
    SETTING(Text, MooseMaxFreeGameIntroLoopSoundId)
    SETTING(Text, MooseMaxHyperSpinInfoStr)
    SETTING_AT(BonusPairs, MooseMaxHyperSpinInfoDic, MooseMaxHyperSpinInfoStr)
    SETTING(Text, MooseMaxHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, MooseMaxHyperSpinMultipliersList, MooseMaxHyperSpinMultipliersStr)
    SETTING(Text, MooseMaxGoldenMooseCollectSoundId)
    SETTING(Text, MooseMaxStampedeSequenceSoundId)
    SETTING(Text, MooseMaxWildMultiplierPrefix)
    SETTING(Text, MooseMaxMooseSymbolId)
    SETTING(Text, MooseMaxMooseGoldSymbolId)
};

inline MooseMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
