/*
 * Names the settings of the machine's base and free game: the loading screen and config ids have
 * defaults, the sounds, texts and symbols don't. `StripeFangHyperSpinInfoDic` names
 * `StripeFangHyperSpinInfoStr` as its source, so changing that text changes the pairs too.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::StripeFang {

struct StripeFangSettings : MachineSettings {
    SETTING(Text, StripeFangLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, StripeFangConfigId, "StripeFang")
    SETTING(Text, StripeFangFreeGameConfigId, "StripeFangFreeGame")
    SETTING(Text, StripeFangFreeGameIncrementLoopSoundId)
    SETTING(Text, StripeFangFreeGameIntroLoopSoundId)
    SETTING(Text, StripeFangIncrementStopSoundId)
    SETTING(Text, StripeFangHyperSpinInfoStr)
    SETTING_AT(BonusPairs, StripeFangHyperSpinInfoDic, StripeFangHyperSpinInfoStr)
    SETTING(Text, StripeFangAnticipationSoundPrefix)
    SETTING(Text, StripeFangProgressiveSymbol)
    SETTING(Text, StripeFangProgressiveDoubleSymbol)
};

inline StripeFangSettings GameSettings() { return {Corvane::GameSettings()}; }

}
