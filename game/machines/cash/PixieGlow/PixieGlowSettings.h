#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::PixieGlow {

struct PixieGlowSettings : MachineSettings {
    SETTING(Text, PixieGlowLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, PixieGlowConfigId, "PixieGlow")
    SETTING(Text, PixieGlowFreeGameConfigId, "PixieGlowFreeGame")
    SETTING(Text, PixieGlowIncrementStopSoundId)
    SETTING(Text, PixieGlowFreeGameIncrementLoopSoundId)
    SETTING(Text, PixieGlowFreeGameIntroLoopSoundId)
    SETTING(Text, PixieGlowHyperSpinInfoStr)
    SETTING_AT(BonusPairs, PixieGlowHyperSpinInfoDic, PixieGlowHyperSpinInfoStr)
    SETTING(Text, PixieGlowRevealSymbolId)
    SETTING(Text, PixieGlowStartQueues)
    SETTING(Text, PixieGlowOrbSymbolYValues)
    SETTING(Text, PixieGlowOrbSymbolScaleValues)
    SETTING(Text, PixieGlowAddDragonsSoundId)
    SETTING(Text, PixieGlowAddWildSoundId)
    SETTING(Text, PixieGlowInstantAwardSoundId)
    SETTING(Text, PixieGlowOrbCollectCreditsSoundId)
    SETTING(Text, PixieGlowHyperSpinMultipliersStr)
    SETTING(Int, PixieGlowOrbSymbolXIncrement)
    SETTING_AT(FloatsByPlace, PixieGlowOrbSymbolValuesArray, PixieGlowOrbSymbolYValues)
    SETTING_AT(FloatsByPlace, PixieGlowOrbSymbolScaleValuesArray, PixieGlowOrbSymbolScaleValues)
    SETTING_AT(Shorts::CachedAtOnce, PixieGlowHyperSpinMultipliersList, PixieGlowHyperSpinMultipliersStr)
};

inline PixieGlowSettings GameSettings() { return {Corvane::GameSettings()}; }

}
