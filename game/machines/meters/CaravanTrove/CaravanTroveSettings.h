/*
 * Gives the machine's logic and views typed access to their configured ids, spin counts and
 * animation times, on top of the settings shared by all machines.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::CaravanTrove {

/* The pre-collection time is in milliseconds and is converted where it is used, while the
   collection times are passed on as seconds. The text fade should fit within the total wipe time,
   as the wipe is switched off when that has passed. */
struct CaravanTroveSettings : MachineSettings {
    SETTING(Text, CaravanTroveConfigId, "CaravanTrove")
    SETTING(Text, CaravanTroveFreeGameConfigId, "CaravanTroveFreeGame")
    SETTING(Text, CaravanTroveLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, CaravanTroveIncrementStopSoundId)
    SETTING(Text, CaravanTroveFreeGameIncrementLoopSoundId)
    SETTING(Text, CaravanTroveBonusGameConfigId, "CaravanTroveBonusGame")
    SETTING(Text, CaravanTroveFreeGameTriggerId)
    SETTING(Text, CaravanTroveBonusGameIncrementLoopSoundId)
    SETTING(Text, CaravanTroveWildCrystalSymbolId)
    SETTING(Text, CaravanTroveNumberWipeSoundId)
    SETTING(Text, CaravanTroveCrystalBallCollectSoundId)
    SETTING(Text, CaravanTroveChaChingSoundId)
    SETTING(Text, CaravanTroveBonusGameIntroLoop)
    SETTING(Text, CaravanTroveBonusGameOutroLoop)
    SETTING(Text, CaravanTroveRandomFeatureSoundId)
    SETTING(Int, CaravanTroveNumOfFreeSpins)
    SETTING(Int, CaravanTroveNumOfBonusSpins)
    SETTING(Int, CaravanTroveFreeGameStartingBetMultiplier)
    SETTING(Int, CaravanTrovePreCollectionDisplayTimeMS)
    SETTING(Float, CaravanTroveNumberWipeTotalAnimationTime)
    SETTING(Float, CaravanTroveNumberWipeTextFadeTime)
    SETTING(Float, CaravanTroveCollectCrystalBallAnimationTime)
};

/* Hides the general function of the same name within this namespace. The qualified call is needed,
   as an unqualified one would call this function again without end. */
inline CaravanTroveSettings GameSettings() { return {Corvane::GameSettings()}; }

}
