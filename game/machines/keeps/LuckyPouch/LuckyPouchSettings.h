/*
 * Names the settings of Lucky Pouch and gives each a type, on top of the game's general settings.
 * Shared code for walking wilds and collecting does much of this machine's work, so some entries
 * are referred to elsewhere by a shorter name, as a string, and not by calling a method here.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::LuckyPouch {

/* The short names lack the leading `LuckyPouch`: the machine view plays "WWAppear2SoundId" when
   wilds stick, and the server's rules count "CollectionSymbolId". The compiler can't connect such
   strings with this list, so search for the short form too before renaming an entry. The last
   three entries read text entries above, for example `LuckyPouchHyperSpinInfoDic` reads
   `LuckyPouchHyperSpinInfoStr`. */
struct LuckyPouchSettings : MachineSettings {
    SETTING(Text, LuckyPouchLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, LuckyPouchConfigId, "LuckyPouch")
    SETTING(Text, LuckyPouchFreeGameConfigId, "LuckyPouchFreeGame")
    SETTING(Text, LuckyPouchCollectionSymbolId)
    SETTING(Text, LuckyPouchBonusCollectionSymbolId)
    SETTING(Text, LuckyPouchAdditionalBetArrStr)
    SETTING(Text, LuckyPouchWildMultipliers)
    SETTING(Text, LuckyPouchFreeGameIntroEnterSFXSoundId)
    SETTING(Text, LuckyPouchFreeGameIntroLoopSoundId)
    SETTING(Text, LuckyPouchFreeGameIntroExitSFXSoundId)
    SETTING(Text, LuckyPouchFreeGameOutroEnterSFXSoundId)
    SETTING(Text, LuckyPouchFreeGameOutroLoopSoundId)
    SETTING(Text, LuckyPouchFreeGameOutroExitSFXSoundId)
    SETTING(Text, LuckyPouchFreeGameIncrementLoopSoundId)
    SETTING(Text, LuckyPouchIncrementStopSoundId)
    SETTING(Text, LuckyPouchBonusGameIntroEnterSFXSoundId)
    SETTING(Text, LuckyPouchBonusGameIntroLoopSoundId)
    SETTING(Text, LuckyPouchAnticipationPrefix)
    SETTING(Text, LuckyPouchCollectionAnticipationPrefix)
    SETTING(Text, LuckyPouchCollectionAccumulationPrefix)
    SETTING(Text, LuckyPouchBonusReelId)
    SETTING(Text, LuckyPouchBonusSetId)
    SETTING(Text, LuckyPouchBonusExtraFreeSpinSymbolId)
    SETTING(Text, LuckyPouchBonusPopupConfirmSoundId)
    SETTING(Text, LuckyPouchBonusPopupEnterSoundId)
    SETTING(Text, LuckyPouchBonusPopupSelectSoundId)
    SETTING(Text, LuckyPouchHyperBonusPopupSoundId)
    SETTING(Text, LuckyPouchMusicHyperBonusPopupSoundId)
    SETTING(Text, LuckyPouchHyperSpinInfoStr)
    SETTING(Text, LuckyPouchExtraSpinAwardedSoundId)
    SETTING(Text, LuckyPouchWWAppear1SoundId)
    SETTING(Text, LuckyPouchWWAppear2SoundId)
    SETTING(Text, LuckyPouchWWMoveSoundId)
    SETTING(Text, LuckyPouchWWWinSoundId)
    SETTING(Text, LuckyPouchWWDisappearSoundId)
    SETTING(Text, LuckyPouchBonusMusicLoopSoundId)
    SETTING(Text, LuckyPouchBonusExtraSpinSFXSoundId)
    SETTING(Int, LuckyPouchBronzeTargetNumber)
    SETTING(Int, LuckyPouchSilverTargetNumber)
    SETTING(Int, LuckyPouchGoldTargetNumber)
    SETTING(Int, LuckyPouchPlatinumTargetNumber)
    SETTING_AT(Longs::CachedUnlessEmpty, LuckyPouchAdditionalBetList, LuckyPouchAdditionalBetArrStr)
    SETTING_AT(Longs::CachedUnlessEmpty, LuckyPouchWildMultipliersList, LuckyPouchWildMultipliers)
    SETTING_AT(BonusPairs, LuckyPouchHyperSpinInfoDic, LuckyPouchHyperSpinInfoStr)
};

/* Hides the general function of the same name within this namespace, so unqualified calls in the
   machine's code get the type with the Lucky Pouch entries. The qualified call inside reaches the
   general one. */
inline LuckyPouchSettings GameSettings() { return {Corvane::GameSettings()}; }

}
