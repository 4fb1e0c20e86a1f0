#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::ChimeraTrail {

struct ChimeraTrailSettings : MachineSettings {
    SETTING(Text, ChimeraTrailLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ChimeraTrailConfigId, "ChimeraTrail")
    SETTING(Text, ChimeraTrailFreeGameConfigId, "ChimeraTrailFreeGame")
    SETTING(Text, ChimeraTrailFreeGameIncrementLoopSoundId)
    SETTING(Text, ChimeraTrailFreeGameIntroLoopSoundId)
    SETTING(Text, ChimeraTrailIncrementStopSoundId)
    SETTING(Text, ChimeraTrailAnticipationSoundPrefix)
    SETTING(Text, ChimeraTrailWheelAppearSoundId)
    SETTING(Text, ChimeraTrailWheelDisappearSoundId)
    SETTING(Text, ChimeraTrailWheelStartSoundId)
    SETTING(Text, ChimeraTrailWheelLoopSoundId)
    SETTING(Text, ChimeraTrailWheelStopSoundId)
    SETTING(Text, ChimeraTrailWheelWinSoundId)
    SETTING(Text, ChimeraTrailProgressiveMeterAttentionSoundId)
    SETTING(Text, ChimeraTrailHyperSpinInfoStr)
    SETTING(Text, ChimeraTrailHyperSpinMultipliersStr)
    SETTING(Text, ChimeraTrailWheelWedgeIdPrefix)
    SETTING(Text, ChimeraTrailFreeSpinsNumSpinsToIncrementStr)
    SETTING(Text, ChimeraTrailLevelUpAnimationParameter)
    SETTING(Text, ChimeraTrailWildWedgeFreeSpinsText)
    SETTING(Text, ChimeraTrailWedgeWildSkinPrefix)
    SETTING(Text, ChimeraTrailFreeIntroWildSkinPrefix)
    SETTING(Text, ChimeraTrailWheelWedgeSkeletonWinAnimationName)
    SETTING(Text, ChimeraTrailExtraAnalyticsParamPrefix)
    SETTING(StrictInt, ChimeraTrailProgressiveFreeSpinsBonus)
    SETTING(StrictInt, ChimeraTrailInitialProgressiveFreeSpinsMeter)
    SETTING(StrictInt, ChimeraTrailFreeSpinsMeterLimit)
    SETTING(StrictInt, ChimeraTrailWheelWedgeCount)
    SETTING(Float, ChimeraTrailWheelSpinElapsedTimeLimit)
    SETTING_AT(BonusPairs, ChimeraTrailHyperSpinInfoDic, ChimeraTrailHyperSpinInfoStr)
    SETTING_AT(Shorts::CachedAtOnce, ChimeraTrailHyperSpinMultipliersList, ChimeraTrailHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, ChimeraTrailFreeSpinsNumSpinsToIncrementList, ChimeraTrailFreeSpinsNumSpinsToIncrementStr)
};

inline ChimeraTrailSettings GameSettings() { return {Corvane::GameSettings()}; }

}
