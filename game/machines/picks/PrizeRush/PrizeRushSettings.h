/*
 * Gives the code of this namespace typed accessors for the machine's settings, among them two
 * hyper spin texts that each have a second accessor of a structured type.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::PrizeRush {

struct PrizeRushSettings : MachineSettings {
    SETTING(Text, PrizeRushConfigId, "PrizeRush")
    SETTING(Text, PrizeRushFreeGameConfigId, "PrizeRushFreeGame")
    SETTING(Text, PrizeRushLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, PrizeRushIncrementStopSoundId)
    SETTING(Text, PrizeRushFreeGameIncrementLoopSoundId)
    SETTING(Text, PrizeRushFreeGameIntroLoopSoundId)
    SETTING(Text, PrizeRushHyperSpinInfoStr)
    SETTING_AT(BonusPairs, PrizeRushHyperSpinInfoDic, PrizeRushHyperSpinInfoStr)
    SETTING(Text, PrizeRushHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, PrizeRushHyperSpinMultipliersList, PrizeRushHyperSpinMultipliersStr)
    SETTING(Text, PrizeRushRevealSymbolId)
    SETTING(Text, PrizeRushJackpotSymbolId)
    SETTING(Text, PrizeRushJackpotWinSoundIdPrefix)
};

/* This name hides the function of the same name in the enclosing namespace, so the call needs its
   `Corvane::`: without it, the function would call itself without end. */
inline PrizeRushSettings GameSettings() { return {Corvane::GameSettings()}; }

}
