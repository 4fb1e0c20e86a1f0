/*
 * Gives the NeonStripMax code typed access to the machine's settings, such as sound ids, analytics
 * text and the texts on the locked rows. The views call the accessor where they need a value and
 * keep no settings object of their own.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::NeonStripMax {

struct NeonStripMaxSettings : MachineSettings {
    SETTING(Text, NeonStripMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, NeonStripMaxConfigId, "NeonStripMax")
    SETTING(Text, NeonStripMaxFreeGameConfigId, "NeonStripMaxFreeGame")
    SETTING(Text, NeonStripMaxRespinSymbolId)
    SETTING(Text, NeonStripMaxRespinReelSetId)
    SETTING(Text, NeonStripMaxHyperSpinInfoStr)
    SETTING_AT(BonusPairs, NeonStripMaxHyperSpinInfoDic, NeonStripMaxHyperSpinInfoStr)
    SETTING(Text, NeonStripMaxIncrementStopSoundId)
    SETTING(Text, NeonStripMaxFreeGameIncrementLoopSoundId)
    SETTING(Text, NeonStripMaxFreeGameIntroLoopSoundId)
    SETTING(Text, NeonStripMaxVIPHostSymbolId)
    SETTING(Text, NeonStripMaxVIPHostessSymbolId)
    SETTING(Text, NeonStripMaxAnalyticsExtraParam)
    SETTING(Text, NeonStripMaxCheersSoundId)
    SETTING(Text, NeonStripMaxChipCollectionSoundId)
    SETTING(Text, NeonStripMaxChipShootSoundId)
    SETTING(Text, NeonStripMaxChipStackingSoundId)
    SETTING(Text, NeonStripMaxRollingDiceSoundId)
    SETTING(Text, NeonStripMaxRowUnlockSoundId)
    SETTING(Int, NeonStripMaxMaxRespinChips)
    SETTING(Int, NeonStripMaxFGJackpotTrigger)
    SETTING(Texts, NeonStripMaxFGExtTrigger)
    SETTING(Texts, NeonStripMaxRespinExtTrigger)
};

/* Hides the outer function of the same name for unqualified calls in this namespace. The call
   inside must stay qualified, or the function would call itself without end. */
inline NeonStripMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
