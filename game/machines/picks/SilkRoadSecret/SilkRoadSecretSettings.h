#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SilkRoadSecret {

struct SilkRoadSecretSettings : MachineSettings {
    SETTING(Text, SilkRoadSecretConfigId, "SilkRoadSecret")
    SETTING(Text, SilkRoadSecretFreeGameConfigId, "SilkRoadSecretFreeGame")
    SETTING(Text, SilkRoadSecretLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SilkRoadSecretIncrementStopSoundId)
    SETTING(Text, SilkRoadSecretFreeGameIncrementLoopSoundId)
    SETTING(Text, SilkRoadSecretFreeGameIntroLoopSoundId)
    SETTING(Text, SilkRoadSecretHyperSpinInfoStr)
    SETTING_AT(BonusPairs, SilkRoadSecretHyperSpinInfoDic, SilkRoadSecretHyperSpinInfoStr)
    SETTING(Text, SilkRoadSecretHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, SilkRoadSecretHyperSpinMultipliersList, SilkRoadSecretHyperSpinMultipliersStr)
    SETTING(Text, SilkRoadSecretFreeGameMusicOutroSoundId)
    SETTING(Text, SilkRoadSecretJackpotFeatureLoopSoundId)
    SETTING(Text, SilkRoadSecretWildCollectSoundId)
    SETTING(Text, SilkRoadSecretBowlGrowSoundId)
    SETTING(Text, SilkRoadSecretJPCoinPickSoundId)
    SETTING(Text, SilkRoadSecretJackpotWinSoundId)
    SETTING(Text, SilkRoadSecretScatterLandingSoundId)
    SETTING(Text, SilkRoadSecretRevealSymbolId)
    SETTING(Text, SilkRoadSecretWildSymbolId)
    SETTING(Text, SilkRoadSecretScatterSymbolId)
    SETTING(Text, SilkRoadSecretDummyReplacementSymbolId)
};

inline SilkRoadSecretSettings GameSettings() { return {Corvane::GameSettings()}; }

}
