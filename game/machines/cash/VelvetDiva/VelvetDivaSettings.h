#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::VelvetDiva {

struct VelvetDivaSettings : MachineSettings {
    SETTING(Text, VelvetDivaLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, VelvetDivaConfigId, "VelvetDiva")
    SETTING(Text, VelvetDivaFreeGameConfigId, "VelvetDivaFreeGame")
    SETTING(Text, VelvetDivaIncrementStopSoundId)
    SETTING(Text, VelvetDivaFreeGameIncrementLoopSoundId)
    SETTING(Text, VelvetDivaHyperSpinInfoStr)
    SETTING_AT(BonusPairs, VelvetDivaHyperSpinInfoDic, VelvetDivaHyperSpinInfoStr)
    SETTING(Text, VelvetDivaCoinValuesStr)
    SETTING(Text, VelvetDivaHyperSpinMultipliersStr)
    SETTING(Text, VelvetDivaFireFeatureSoundId)
    SETTING(Text, VelvetDivaExtraAnalyticsFeatureStr)
    SETTING(Text, VelvetDivaExtraAnalyticsHBStr)
    SETTING_AT(Shorts::CachedAtOnce, VelvetDivaHyperSpinMultipliersList, VelvetDivaHyperSpinMultipliersStr)
    SETTING_AT(IntsByText::CachedAtOnce, VelvetDivaCoinsDict, VelvetDivaCoinValuesStr)
};

inline VelvetDivaSettings GameSettings() { return {Corvane::GameSettings()}; }

}
