/*
 * Gives the machine's code typed access to its settings: ids of configs, symbols and sounds, and
 * numbers of spins.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SunnySpree {

struct SunnySpreeSettings : MachineSettings {
    SETTING(Text, SunnySpreeConfigId, "SunnySpree")
    SETTING(Text, SunnySpreeFreeGameConfigId, "SunnySpreeFreeGame")
    SETTING(Text, SunnySpreeLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SunnySpreeIncrementStopSoundId)
    SETTING(Text, SunnySpreeBonusGameConfigId, "SunnySpreeBonusGame")
    SETTING(Text, SunnySpreeEligibleForCollectionSymbols)
    SETTING(Text, SunnySpreeGoldSymbolPrefix)
    SETTING(Text, SunnySpreeWomanSymbolId)
    SETTING(Text, SunnySpreeDoorCloseSoundId)
    SETTING(Text, SunnySpreeDoorOpenSoundId)
    SETTING(Text, SunnySpreeFreeGameIntroLoopId)
    SETTING(Text, SunnySpreeGoldGameIntroLoopId)
    SETTING(Text, SunnySpreeCollectSymbolSoundId)
    SETTING(Text, SunnySpreeIncrementLoopSoundId)
    SETTING(Text, SunnySpreeGongSoundId)
    SETTING(Text, SunnySpreeFreeGamesOutroSoundId)
    SETTING(Int, SunnySpreeNumOfFreeSpins)
    SETTING(Int, SunnySpreeNumOfBonusSpins)
};

/* Wraps the general settings in this machine's type on each call. The name hides
   Corvane::GameSettings within this namespace, so the call inside must stay qualified; without
   that it would call itself without end. */
inline SunnySpreeSettings GameSettings() { return {Corvane::GameSettings()}; }

}
