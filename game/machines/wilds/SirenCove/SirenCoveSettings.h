#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SirenCove {

struct SirenCoveSettings : MachineSettings {
    SETTING(Text, SirenCoveLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SirenCoveConfigId, "SirenCove")
    SETTING(Text, SirenCoveFreeGameConfigId, "SirenCoveFreeGame")
    SETTING(Text, SirenCoveIncrementStopSoundId)
    SETTING(Text, SirenCoveFreeGameIncrementLoopSoundId)
    SETTING(Text, SirenCoveFreeGameIntroLoopSoundId)
    SETTING(Text, SirenCoveHyperSpinInfoStr)
    SETTING_AT(BonusPairs, SirenCoveHyperSpinInfoDic, SirenCoveHyperSpinInfoStr)
    SETTING(Text, SirenCoveHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, SirenCoveHyperSpinMultipliersList, SirenCoveHyperSpinMultipliersStr)
    SETTING(Text, SirenCoveMermaidSymbolId)
    SETTING(Text, SirenCoveMermaidShowSoundId)
    SETTING(Text, SirenCoveMermaidHideSoundId)
};

inline SirenCoveSettings GameSettings() { return {Corvane::GameSettings()}; }

}
