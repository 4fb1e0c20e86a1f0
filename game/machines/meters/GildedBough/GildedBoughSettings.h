/*
 * Gives the machine's code typed access to its settings, by wrapping the general settings object.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::GildedBough {

struct GildedBoughSettings : MachineSettings {
    /* The third argument is the default value. Entries without one name no default here. */
    SETTING(Text, GildedBoughConfigId, "GildedBough")
    SETTING(Text, GildedBoughFreeGameConfigId, "GildedBoughFreeGame")
    SETTING(Text, GildedBoughLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, GildedBoughIncrementStopSoundId)
    SETTING(Text, GildedBoughFreeGameIncrementLoopSoundId)
    SETTING(Text, GildedBoughFreeGameIntroLoopSoundId)
    SETTING(Text, GildedBoughHyperSpinInfoStr)
    SETTING_AT(BonusPairs, GildedBoughHyperSpinInfoDic, GildedBoughHyperSpinInfoStr)
    SETTING(Text, GildedBoughFreeGameOutroSoundId)
    SETTING(Text, GildedBoughAnticipationSoundPrefix)
    SETTING(Text, GildedBoughExtraSpinSoundId)
    SETTING(Text, GIBOrbShootSoundId)
};

/* Within this namespace, it hides the general function of the same name, which therefore has to be
   called as `Corvane::GameSettings()`. */
inline GildedBoughSettings GameSettings() { return {Corvane::GameSettings()}; }

}
