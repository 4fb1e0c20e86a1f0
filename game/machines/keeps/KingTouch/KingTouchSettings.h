/*
 * Gives the King Touch code typed, named access to its entries in the game's settings: ids,
 * sounds, symbols, bets, wild multipliers and target numbers. `GameSettings()` wraps the general
 * settings in this type, and callers read an entry by calling the method of its name, as the extra
 * spins message does to pick its long or short award sound.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::KingTouch {

/* The last three entries name a text setting above as their source: `KingTouchAdditionalBetList`
   is read from `KingTouchAdditionalBetArrStr`. Rename both ends of such a pair together. */
struct KingTouchSettings : MachineSettings {
    SETTING(Text, KingTouchLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, KingTouchConfigId, "KingTouch")
    SETTING(Text, KingTouchFreeGameConfigId, "KingTouchFreeGame")
    SETTING(Text, KingTouchFreeGameIncrementLoopSoundId)
    SETTING(Text, KingTouchFreeGameIntroLoopSoundId)
    SETTING(Text, KingTouchIncrementStopSoundId)
    SETTING(Text, KingTouchFreeGameEnterSFXSoundId)
    SETTING(Text, KingTouchFreeGameExitSFXSoundId)
    SETTING(Text, KingTouchBonusGameEnterSFXSoundId)
    SETTING(Text, KingTouchBonusGameMusicLoopSoundId)
    SETTING(Text, KingTouchBonusGameExitSFXSoundId)
    SETTING(Text, KingTouchBonusGameWinSoundId)
    SETTING(Text, KingTouchAttentionAccSoundIdPrefix)
    SETTING(Text, KingTouchTrailAccStartSoundIdPrefix)
    SETTING(Text, KingTouchTrailAccLandSoundIdPrefix)
    SETTING(Text, KingTouchAttentionEFSSoundIdPrefix)
    SETTING(Text, KingTouchTrailEFSStartSoundIdPrefix)
    SETTING(Text, KingTouchTrailEFSLandSoundIdPrefix)
    SETTING(Text, KingTouchEFSAwardLongSoundId)
    SETTING(Text, KingTouchEFSAwardShortSoundId)
    SETTING(Text, KingTouchAccSymbolId)
    SETTING(Text, KingTouchBonusAccSymbolId)
    SETTING(Text, KingTouchHyperSpinInfoStr)
    SETTING(Text, KingTouchAdditionalBetArrStr)
    SETTING(Text, KingTouchWildMultipliers)
    SETTING(Text, KingTouchBonusReelId)
    SETTING(Text, KingTouchBonusSetId)
    SETTING(Text, KingTouchScatterSymbolId)
    SETTING(Text, KingTouchExtraFreeSpinSymbolId)
    SETTING(Text, KingTouchExtraSpinSymbolId)
    SETTING(Int, KingTouchBronzeTargetNumber)
    SETTING(Int, KingTouchSilverTargetNumber)
    SETTING(Int, KingTouchGoldTargetNumber)
    SETTING(Int, KingTouchPlatinumTargetNumber)
    SETTING_AT(Longs::CachedUnlessEmpty, KingTouchAdditionalBetList, KingTouchAdditionalBetArrStr)
    SETTING_AT(Longs::CachedUnlessEmpty, KingTouchWildMultipliersList, KingTouchWildMultipliers)
    SETTING_AT(BonusPairs, KingTouchHyperSpinInfoDic, KingTouchHyperSpinInfoStr)
};

/* The call inside has to name `Corvane::`, because in this namespace a plain `GameSettings()`
   would find this function and recurse without end. */
inline KingTouchSettings GameSettings() { return {Corvane::GameSettings()}; }

}
