#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::TwinArcMax {

struct TwinArcMaxSettings : MachineSettings {
    SETTING(Text, TwinArcMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, TwinArcMaxConfigId, "TwinArcMax")
    SETTING(Text, TwinArcMaxFreeGameConfigId, "TwinArcMaxFreeGame")
    SETTING(Text, TwinArcMaxRespinSymbolId)
    SETTING(Text, TwinArcMaxHyperSpinInfoStr)
    SETTING_AT(BonusPairs, TwinArcMaxHyperSpinInfoDic, TwinArcMaxHyperSpinInfoStr)
    SETTING(Text, TwinArcMaxIncrementStopSoundId)
    SETTING(Text, TwinArcMaxFreeGameIncrementLoopSoundId)
    SETTING(Text, TwinArcMaxFreeGameIntroLoopSoundId)
    SETTING(Text, TwinArcMaxAnalyticsRespinModeBG)
    SETTING(Text, TwinArcMaxAnalyticsRespinModeFG)
    SETTING(Text, TwinArcMaxFGReelSetId)
    SETTING(Text, TwinArcMaxFGAdditionalReelSetId)
    SETTING(Text, TwinArcMaxBottomRespinReelSetId)
    SETTING(Text, TwinArcMaxTopRespinReelSetId)
    SETTING(Text, TwinArcMaxLeprechaunSymbolId)
    SETTING(Text, TwinArcMaxLeprechaunTopSymbolId)
    SETTING(Text, TwinArcMaxGoldPotTopSymbolId)
    SETTING(Text, TwinArcMaxFGAdditionalReelTemplateId)
    SETTING(Text, TwinArcMaxMaxAnalyticsExtraParam)
    SETTING(Text, TwinArcMaxRespinMusicLoopId)
    SETTING(Text, TwinArcMaxMultiplierRevealSoundId)
    SETTING(Text, TwinArcMaxPotCollectionSoundId)
    SETTING(Text, TwinArcMaxPotShootSoundId)
    SETTING(Text, TwinArcMaxMultiplierSingleSoundId)
    SETTING(Text, TwinArcMaxMultiplierSelectionSoundId)
    SETTING(Text, TwinArcMaxPotConvertSoundId)
    SETTING(Int, TwinArcMaxBottomMachineMaxPotCount)
    SETTING(Int, TwinArcMaxTopMachineMaxPotCount)
    SETTING(Int, TwinArcMaxBGRespinStopsCount)
    SETTING(Int, TwinArcMaxFGRespinStopsCount)
};

inline TwinArcMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
