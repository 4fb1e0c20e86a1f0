#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::GrandCoin {

struct GrandCoinSettings : MachineSettings {
    SETTING(Text, GrandCoinLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, GrandCoinConfigId, "GrandCoin")
    SETTING(Text, GrandCoinFeatureStopsVOIdPrefix)
    SETTING(Text, GrandCoinFeatureAnalyticsExtraParamPrefix)
    SETTING(Text, GrandCoinFeatureWinSoundId)
    SETTING(Text, GrandCoinFeatureRollupSoundId)
    SETTING(Text, GrandCoinFeatureRewardLightUpSoundId)
    SETTING(Text, GrandCoinFeatureSelectionButtonFlashSoundId)
    SETTING(Text, GrandCoinFeatureRewardWinSoundId)
    SETTING(Int, GrandCoinFeatureTotalOffer)
};

inline GrandCoinSettings GameSettings() { return {Corvane::GameSettings()}; }

}
