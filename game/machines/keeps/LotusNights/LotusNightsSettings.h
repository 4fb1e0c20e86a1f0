/*
 * Describes the settings of Lotus Nights as typed methods over the game's general settings. The
 * client gets them through `GameSettings()` and asks for single entries. The machine view and the
 * reel both recognise a moon by `LotusNightsBonusExtraFreeSpinSymbolId`, so the meter's animation
 * and the sound of a landing moon depend on the same entry.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::LotusNights {

/* `LotusSymbolId` and `BonusLotusSymbolId`, the words that the machine's record returns from
   `Words()`, are names from this list without the leading `LotusNights`. Keep both places in step
   when an entry is renamed. The list and dictionary entries at the end take their content from the
   text entries that they name last. */
struct LotusNightsSettings : MachineSettings {
    SETTING(Text, LotusNightsLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, LotusNightsConfigId, "LotusNights")
    SETTING(Text, LotusNightsFreeGameConfigId, "LotusNightsFreeGame")
    SETTING(Text, LotusNightsLotusSymbolId)
    SETTING(Text, LotusNightsBonusLotusSymbolId)
    SETTING(Text, LotusNightsAdditionalBetArrStr)
    SETTING(Text, LotusNightsWildMultipliers)
    SETTING(Text, LotusNightsFreeGameIntroEnterSFXSoundId)
    SETTING(Text, LotusNightsFreeGameIntroLoopSoundId)
    SETTING(Text, LotusNightsFreeGameIntroExitSFXSoundId)
    SETTING(Text, LotusNightsFreeGameOutroEnterSFXSoundId)
    SETTING(Text, LotusNightsFreeGameOutroLoopSoundId)
    SETTING(Text, LotusNightsFreeGameOutroExitSFXSoundId)
    SETTING(Text, LotusNightsFreeGameIncrementLoopSoundId)
    SETTING(Text, LotusNightsIncrementStopSoundId)
    SETTING(Text, LotusNightsBonusGameIntroEnterSFXSoundId)
    SETTING(Text, LotusNightsBonusGameIntroLoopSoundId)
    SETTING(Text, LotusNightsAnticipationPrefix)
    SETTING(Text, LotusNightsLotusAnticipationPrefix)
    SETTING(Text, LotusNightsLotusAccumulationPrefix)
    SETTING(Text, LotusNightsBonusReelId)
    SETTING(Text, LotusNightsBonusSetId)
    SETTING(Text, LotusNightsBonusExtraFreeSpinSymbolId)
    SETTING(Text, LotusNightsBonusPopupConfirmSoundId)
    SETTING(Text, LotusNightsBonusPopupEnterSoundId)
    SETTING(Text, LotusNightsBonusPopupSelectSoundId)
    SETTING(Text, LotusNightsHyperBonusPopupSoundId)
    SETTING(Text, LotusNightsMusicHyperBonusPopupSoundId)
    SETTING(Text, LotusNightsHyperSpinInfoStr)
    SETTING(Text, LotusNightsExtraSpinAttentionSoundId)
    SETTING(Text, LotusNightsExtraSpinAwardedSoundId)
    SETTING(Int, LotusNightsBronzeTargetNumber)
    SETTING(Int, LotusNightsSilverTargetNumber)
    SETTING(Int, LotusNightsGoldTargetNumber)
    SETTING(Int, LotusNightsPlatinumTargetNumber)
    SETTING_AT(Longs::CachedUnlessEmpty, LotusNightsAdditionalBetList, LotusNightsAdditionalBetArrStr)
    SETTING_AT(Longs::CachedUnlessEmpty, LotusNightsWildMultipliersList, LotusNightsWildMultipliers)
    SETTING_AT(BonusPairs, LotusNightsHyperSpinInfoDic, LotusNightsHyperSpinInfoStr)
};

/* Returns a new object by value on each call. A caller may still bind it to a `const auto&`, as
   the reel does, since that keeps the temporary alive until the end of the block. */
inline LotusNightsSettings GameSettings() { return {Corvane::GameSettings()}; }

}
