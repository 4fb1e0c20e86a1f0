#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::DustyTrail {

struct DustyTrailSettings : MachineSettings {
    SETTING(Text, DustyTrailLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, DustyTrailConfigId, "DustyTrail")
    SETTING(Text, DustyTrailFreeGameConfigId, "DustyTrailFreeGame")
    SETTING(Text, DustyTrailIncrementStopSoundId)
    SETTING(Text, DustyTrailFreeGameIncrementLoopSoundId)
    SETTING(Text, DustyTrailHyperSpinInfoStr)
    SETTING_AT(BonusPairs, DustyTrailHyperSpinInfoDic, DustyTrailHyperSpinInfoStr)
    SETTING(Text, DustyTrailAnalyticsExtraParam)
    SETTING(Text, DustyTrailGoldenSymbolCollectSoundId)
    SETTING(Text, DustyTrailHorseNeighingSoundId)
    SETTING(Text, DustyTrailHyperSpinMultipliersStr)
    SETTING(Text, DustyTrailWildMultiplierSymbolIdPrefix)
    SETTING(Text, DustyTrailCowboySymbolId)
    SETTING(Text, DustyTrailCowboyGoldSymbolId)
    SETTING_AT(Shorts::CachedAtOnce, DustyTrailHyperSpinMultipliersList, DustyTrailHyperSpinMultipliersStr)
};

inline DustyTrailSettings GameSettings() { return {Corvane::GameSettings()}; }

}
