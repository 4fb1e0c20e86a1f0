#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SerpentMight {

struct SerpentMightSettings : MachineSettings {
    SETTING(Text, SerpentMightLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SerpentMightConfigId, "SerpentMight")
    SETTING(Text, SerpentMightFreeGameConfigId, "SerpentMightFreeGame")
    SETTING(Text, SerpentMightFeaturesIntroLoopSoundId)
    SETTING(Text, SerpentMightFeaturesOutroSoundId)
    SETTING(Text, SerpentMightRespinSetId)
    SETTING(Text, SerpentMightInnerSymbolId)
    SETTING(Text, SerpentMightRespinCollectSoundId)
    SETTING(Text, SerpentMightGoldFeatureReelSetId)
    SETTING(Text, SerpentMightDefaultBaseSetId)
    SETTING(Text, SerpentMightFeaturesLoopSoundId)
    SETTING(Text, SerpentMightFeaturesIncrementLoopSoundId)
    SETTING(Text, SerpentMightFeaturesIncrementStopSoundId)
    SETTING(Text, SerpentMightGoldOrbSymbolId)
    SETTING(Text, SerpentMightBlueOrbSymbolId)
    SETTING(Text, SerpentMightRespinKaChingSoundId)
    SETTING(Text, SerpentMightSymbolsRespinLandSoundId)
    SETTING(Text, SerpentMightGoldOrbsFeatureSoundId)
    SETTING(Text, SerpentMightFGMultiplierSoundId)
};

inline SerpentMightSettings GameSettings() { return {Corvane::GameSettings()}; }

}
