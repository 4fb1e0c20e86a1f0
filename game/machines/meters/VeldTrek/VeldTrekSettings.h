#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::VeldTrek {

struct VeldTrekSettings : MachineSettings {
    SETTING(Text, VeldTrekConfigId, "VeldTrek")
    SETTING(Text, VeldTrekFreeGameConfigId, "VeldTrekFreeGame")
    SETTING(Text, VeldTrekLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, VeldTrekIncrementStopSoundId)
    SETTING(Text, VeldTrekFreeGameIncrementLoopSoundId)
    SETTING(Text, VeldTrekFreeGameIntroLoopSoundId)
    SETTING(Text, VeldTrekHyperSpinInfoStr)
    SETTING_AT(BonusPairs, VeldTrekHyperSpinInfoDic, VeldTrekHyperSpinInfoStr)
    SETTING(Text, VeldTrekAccumulatorSymbolId)
    SETTING(Text, VeldTrekAccSymbolAttentionSoundIdPrefix)
    SETTING(Text, VeldTrekS1SymbolId)
    SETTING(Text, VeldTrekFreeGameIntroSoundId)
    SETTING(Text, VeldTrekEfsPopupSoundId)
    SETTING(Text, VeldTrekFreeGameOutroSoundId)
    SETTING(Text, VeldTrekBonusAttentionSoundIdPrefix)
    SETTING(Text, VeldTrekAccTrailAdvanceSoundId)
    SETTING(Text, VeldTrekAccTrailLandSoundId)
    SETTING(Text, VeldTrekAccTrailShootSoundId)
    SETTING(Text, VeldTrekAccEfsWinspinsSoundId)
    SETTING(Text, VeldTrekAccTransformSoundId)
    SETTING(Text, VeldTrekTransformableSymbolIdPrefix)
    SETTING(Text, VeldTrekAnalyticsTotalAccumulationStr)
    SETTING(Text, VeldTrekNumOfSymbolsToTransformStr)
    SETTING(Int, VeldTrekTotalAccumulationMeterIndicatorSteps)
    SETTING(Float, VeldTrekAccMeterProgressMinBuffer)
    SETTING(Float, VeldTrekAccMeterProgressMaxBuffer)
    SETTING_AT(Ints::CachedUnlessEmpty, VeldTrekNumOfSymbolsToTransformList, VeldTrekNumOfSymbolsToTransformStr)
};

inline VeldTrekSettings GameSettings() { return {Corvane::GameSettings()}; }

}
