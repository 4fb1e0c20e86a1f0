/*
 * Gives typed access to the settings of this machine, such as its sound ids, spin counts and
 * multiplier lists. The view of the glasses reads its sounds through these accessors.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SleuthSpin {

/* SETTING_AT names an entry apart from its accessor. Two accessors share
   SleuthSpinHyperBonusInfoStr, one as text and one as pairs, so a change to that entry reaches
   both. */
struct SleuthSpinSettings : MachineSettings {
    SETTING(Text, SleuthSpinConfigId, "SleuthSpin")
    SETTING(Text, SleuthSpinFreeGameConfigId, "SleuthSpinFreeGame")
    SETTING(Text, SleuthSpinLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SleuthSpinIncrementStopSoundId)
    SETTING(Text, SleuthSpinFreeGameIncrementLoopSoundId)
    SETTING(Text, SleuthSpinFreeGameIntroLoopSoundId)
    SETTING_AT(Text, SleuthSpinHyperSpinInfoStr, SleuthSpinHyperBonusInfoStr)
    SETTING_AT(BonusPairs, SleuthSpinHyperSpinInfoDic, SleuthSpinHyperBonusInfoStr)
    SETTING(Text, SleuthSpinFP3AudioId)
    SETTING(Text, SleuthSpinFreeGameOutroAudioId)
    SETTING(Text, SleuthSpinFP2AudioId)
    SETTING(Text, SleuthSpinFP1AudioId)
    SETTING(Text, SleuthSpinTrailLandAudioId)
    SETTING(Text, SleuthSpinTrailInitAudioId)
    SETTING(Text, SleuthSpinMagnifierMoveAudioId)
    SETTING(Text, SleuthSpinExtraSpinsAudioId)
    SETTING(Text, SleuthSpinMultipliersStr)
    SETTING(Int, SleuthMaxFSIncrement)
    SETTING(Int, SleuthFS1InitialSpins)
    SETTING(Int, SleuthFS1IncrementSteps)
    SETTING(Int, SleuthFS2InitialSpins)
    SETTING(Int, SleuthFS2IncrementSteps)
    SETTING_AT(StrictLongs::CachedAtOnce, SleuthFS1CorMultipliersList, SleuthSpinFS1CorMultipliers)
    SETTING_AT(StrictLongs::CachedAtOnce, SleuthFS2CorMultipliersList, SleuthSpinFS2CorMultipliers)
};

/* The qualifier is needed: a plain GameSettings() in here would name this function and call it
   without end. */
inline SleuthSpinSettings GameSettings() { return {Corvane::GameSettings()}; }

}
