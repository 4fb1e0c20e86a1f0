/*
 * Declares the settings of SandOpal: texts, whole numbers, and lists that are read from some of
 * those texts. Shared code asks for them without the machine's title, so "BronzeTargetNumber"
 * means `SandOpalBronzeTargetNumber`. The compiler doesn't check such names, so a renamed setting
 * is simply not found.
 */
#pragma once
#include "game/casino/config/SlotReelRecords.h"
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SandOpal {

/* Each list names the text that it is read from, and the two names needn't match:
   `SandOpalGoldJackpotSymbolsList` reads `SandOpalJackpotSymbolsArrStr`. */
struct SandOpalSettings : MachineSettings {
    SETTING(Text, SandOpalLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SandOpalConfigId, "SandOpal")
    SETTING(Text, SandOpalFreeGameConfigId, "SandOpalFreeGame")
    SETTING(Text, SandOpalTreasureChestSymbolId)
    SETTING(Text, SandOpalTreasureChestBonusGameSymbolId)
    SETTING(Text, SandOpalAdditionalBetArrStr)
    SETTING(Text, SandOpalGoldSymbolsArrStr)
    SETTING(Text, SandOpalJackpotSymbolsArrStr)
    SETTING(Text, SandOpalFreeGameIntroEnterSFXSoundId)
    SETTING(Text, SandOpalFreeGameIntroLoopSoundId)
    SETTING(Text, SandOpalFreeGameIntroExitSFXSoundId)
    SETTING(Text, SandOpalFreeGameOutroEnterSFXSoundId)
    SETTING(Text, SandOpalFreeGameOutroLoopSoundId)
    SETTING(Text, SandOpalFreeGameOutroExitSFXSoundId)
    SETTING(Text, SandOpalFreeGameIncrementLoopSoundId)
    SETTING(Text, SandOpalIncrementStopSoundId)
    SETTING(Text, SandOpalBonusGameIntroEnterSFXSoundId)
    SETTING(Text, SandOpalBonusGameIntroLoopSoundId)
    SETTING(Text, SandOpalAnticipationPrefix)
    SETTING(Text, SandOpalTreasureChestAnticipationPrefix)
    SETTING(Text, SandOpalTreasureChestAccumulationPrefix)
    SETTING(Text, SandOpalBonusReelId)
    SETTING(Text, SandOpalBonusSetId)
    SETTING(Text, SandOpalExtraSpinSoundId)
    SETTING(Int, SandOpalBronzeTargetNumber)
    SETTING(Int, SandOpalSilverTargetNumber)
    SETTING(Int, SandOpalGoldTargetNumber)
    SETTING(Int, SandOpalPlatinumTargetNumber)
    SETTING_AT(Longs::CachedUnlessEmpty, SandOpalAdditionalBetList, SandOpalAdditionalBetArrStr)
    SETTING_AT(Symbols::CachedAtOnce, SandOpalGoldSymbolsList, SandOpalGoldSymbolsArrStr)
    SETTING_AT(Symbols::CachedAtOnce, SandOpalGoldJackpotSymbolsList, SandOpalJackpotSymbolsArrStr)
};

/* Wraps the settings that all machines share in this machine's type. Without `Corvane::`, the name
   would mean this function itself. */
inline SandOpalSettings GameSettings() { return {Corvane::GameSettings()}; }

}
