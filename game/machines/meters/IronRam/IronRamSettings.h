/*
 * Gives the machine's code typed access to its settings, among them the start, limit and step of
 * the silver and gold spin counters.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::IronRam {

struct IronRamSettings : MachineSettings {
    /* The name is also the key of the setting, unless `SETTING_AT` names another key, so renaming
       an entry changes what is looked up. */
    SETTING(Text, IronRamConfigId, "IronRam")
    SETTING(Text, IronRamFreeGameConfigId, "IronRamFreeGame")
    SETTING(Text, IronRamLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, IronRamIncrementStopSoundId)
    SETTING(Text, IronRamFreeGameIncrementLoopSoundId)
    SETTING(Text, IronRamHyperSpinInfoStr)
    SETTING_AT(BonusPairs, IronRamHyperSpinInfoDic, IronRamHyperSpinInfoStr)
    SETTING(Text, IronRamGoldAttentionPrefix)
    SETTING(Text, IronRamSilverAttentionPrefix)
    SETTING(Text, IronRamFreeGameIntroSoundId)
    SETTING(Text, IronRamFreeGameOutroSoundId)
    SETTING(Text, IronRamFreeGameTransitionSoundId)
    SETTING(Text, IronRamExtraSpinAwardSoundId)
    SETTING(FormattedInt, IronRamInitialSilverSpins)
    SETTING(FormattedInt, IronRamSilverSpinsMax)
    SETTING(FormattedInt, IronRamInitialGoldSpins)
    SETTING(FormattedInt, IronRamGoldSpinsMax)
    SETTING(FormattedInt, IronRamSilverSpinsIncrement)
    SETTING(FormattedInt, IronRamGoldSpinsIncrement)
};

/* Returns a new object by value. A caller may bind it to a const reference, which keeps it alive
   for that scope. */
inline IronRamSettings GameSettings() { return {Corvane::GameSettings()}; }

}
