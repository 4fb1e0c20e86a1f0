/*
 * Gives the machine's views typed access to their settings, such as sounds and the multipliers
 * that a full reel can win. Entries with SETTING_AT read a text setting in another form, as a list
 * or as pairs.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::MesaCoins {

/* The order of MesaCoinsReelRewardMultipliersList matters. The position of a multiplier is also
   the index of its paper flag, so the list needs an entry for each flag, and the last entry is the
   one that gets a call-out. A flag shows one more than its entry: an entry of 4 reads "5x". A reel
   whose multiplier isn't in the list skips the flags, but its coins are still multiplied. */
struct MesaCoinsSettings : MachineSettings {
    SETTING(Text, MesaCoinsLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, MesaCoinsConfigId, "MesaCoins")
    SETTING(Text, MesaCoinsFreeGameConfigId, "MesaCoinsFreeGame")
    SETTING(Text, MesaCoinsIncrementStopSoundId)
    SETTING(Text, MesaCoinsFreeGameIncrementLoopSoundId)
    SETTING(Text, MesaCoinsFreeGameIntroLoopSoundId)
    SETTING(Text, MesaCoinsHyperSpinInfoStr)
    SETTING_AT(BonusPairs, MesaCoinsHyperSpinInfoDic, MesaCoinsHyperSpinInfoStr)
    SETTING(Int, MesaCoinsMinScattersForFreeGame)
    SETTING(Text, MesaCoinsLightningSymbolId)
    SETTING(Text, MesaCoinsWildSymbolId)
    SETTING(Text, MesaCoinsScatterSymbolId)
    SETTING(Text, MesaCoinsCoinLandSoundId)
    SETTING(Text, MesaCoinsCoinDropSoundId)
    SETTING(Text, MesaCoinsCoinShootSoundId)
    SETTING(Text, MesaCoinsCoinRevealSoundId)
    SETTING(Text, MesaCoinsBucketEmptySoundId)
    SETTING(Text, MesaCoinsNumOfRows)
    SETTING_AT(Ints::CachedUnlessEmpty, MesaCoinsNumOfRowsList, MesaCoinsNumOfRows)
    SETTING(Text, MesaCoinsBaseGameExtraParamKey)
    SETTING(Text, MesaCoinsFreeGameExtraParamKey)
    SETTING(Text, MesaCoinsHBMultiplierExtraParamKey)
    SETTING(Text, MesaCoinsWildSoundId)
    SETTING(Text, MesaCoinsScatterSoundId)
    SETTING(Text, MesaCoinsPicadoScrollingSoundId)
    SETTING(Text, MesaCoinsPicadoSelectedSoundId)
    SETTING(Text, MesaCoinsDoorOpenSoundId)
    SETTING(Text, MesaCoinsDoorCloseSoundId)
    SETTING(Text, MesaCoinsReelRewardMultipliersStr)
    SETTING_AT(Texts, MesaCoinsHyperSpinMultipliersStrArr, MesaCoinsHyperSpinMultipliersStr)
    SETTING_AT(Ints::CachedUnlessEmpty, MesaCoinsReelRewardMultipliersList, MesaCoinsReelRewardMultipliersStr)
};

/* The qualifier selects the outer function, which this one hides. Callers get a new wrapper from
   each call. */
inline MesaCoinsSettings GameSettings() { return {Corvane::GameSettings()}; }

}
