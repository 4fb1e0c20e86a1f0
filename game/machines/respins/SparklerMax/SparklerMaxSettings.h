#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SparklerMax {

struct SparklerMaxSettings : MachineSettings {
    SETTING(Text, SparklerMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SparklerMaxConfigId, "SparklerMax")
    SETTING(Text, SparklerMaxFreeGameConfigId, "SparklerMaxFreeGame")
    SETTING(Text, SparklerMaxRespinSymbolId)
    SETTING(Text, SparklerMaxHyperSpinInfoStr)
    SETTING_AT(BonusPairs, SparklerMaxHyperSpinInfoDic, SparklerMaxHyperSpinInfoStr)
    SETTING(Text, SparklerMaxIncrementStopSoundId)
    SETTING(Text, SparklerMaxFreeGameIncrementLoopSoundId)
    SETTING(Text, SparklerMaxFreeGameIntroLoopSoundId)
    SETTING(Text, SparklerMaxAnalyticsRespinModeBG)
    SETTING(Text, SparklerMaxAnalyticsRespinModeFG)
    SETTING(Text, SparklerMaxFGAdditionalReelSetId)
    SETTING(Text, SparklerMaxBottomRespinReelSetId)
    SETTING(Text, SparklerMaxTopRespinReelSetId)
    SETTING(Text, SparklerMaxFGAdditionalReelTemplateId)
    SETTING(Text, SparklerMaxMaxAnalyticsExtraParam)
    SETTING(Text, SparklerMaxRespinMusicLoopId)
    SETTING(Text, SparklerMaxMultiplierRevealSoundId)
    SETTING(Text, SparklerMaxOrbCollectionSoundId)
    SETTING(Text, SparklerMaxOrbShootSoundId)
    SETTING(Text, SparklerMaxMultiplierSingleSoundId)
    SETTING(Text, SparklerMaxMultiplierSelectionSoundId)
    SETTING(Text, SparklerMaxOrbConvertSoundId)
    SETTING(Int, SparklerMaxBottomMachineMaxOrbCount)
    SETTING(Int, SparklerMaxTopMachineMaxOrbCount)
    SETTING(Int, SparklerMaxBGRespinStopsCount)
    SETTING(Int, SparklerMaxFGRespinStopsCount)
};

inline SparklerMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
