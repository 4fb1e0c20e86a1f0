/*
 * Gives the machine's code typed access to its own settings, which lie on top of the settings that
 * all machines share. Some entries carry a text in their declaration, the others only a name.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::StoneSeeker {

struct StoneSeekerSettings : MachineSettings {
    SETTING(Text, StoneSeekerLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, StoneSeekerConfigId, "StoneSeeker")
    SETTING(Text, StoneSeekerFreeGameConfigId, "StoneSeekerFreeGame")
    SETTING(Text, StoneSeekerIncrementStopSoundId)
    SETTING(Text, StoneSeekerFreeGameIncrementLoopSoundId)
    SETTING(Text, StoneSeekerFreeGameIntroLoopSoundId)
    SETTING(Text, StoneSeekerHyperBonusPopupConfirmSoundId)
    SETTING(Text, StoneSeekerHyperBonusPopupEnterSoundId)
    SETTING(Text, StoneSeekerHyperBonusPopupSelectSoundId)
    SETTING(Text, StoneSeekerHyperSpinInfoStr)
    SETTING_AT(BonusPairs, StoneSeekerHyperSpinInfoDic, StoneSeekerHyperSpinInfoStr)
    SETTING(Text, StoneSeekerAnticipationSoundPrefix)
    SETTING(Text, StoneSeekerStickySymbol)
    SETTING(Text, StoneSeekerJpSymbolLockSoundId)
};

/* The call inside needs its `Corvane::`, as the plain name would find this function again and
   recurse without end. */
inline StoneSeekerSettings GameSettings() { return {Corvane::GameSettings()}; }

}
