/*
 * Gives the machine's controllers and views typed access to its named settings, on top of the
 * general machine settings. Each entry becomes a method that returns the value. A SETTING_AT entry
 * takes its value from under another name, so MaskedRiderMajorWinSoundId and
 * MaskedRiderHBConfirmSoundId share one sound, and the array of replacement symbols comes from the
 * text that lists their ids.
 */
#pragma once
#include "framework/core/extensions/ListExtensions.h"
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::MaskedRider {

struct MaskedRiderSettings : MachineSettings {
    SETTING(Text, MaskedRiderLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, MaskedRiderConfigId, "MaskedRider")
    SETTING(Text, MaskedRiderFreeGameConfigId, "MaskedRiderFreeGame")
    SETTING(Text, MaskedRiderRespinSymbolId)
    SETTING(Text, MaskedRiderRespinSetId)
    SETTING(Text, MaskedRiderHyperSpinInfoStr)
    SETTING_AT(BonusPairs, MaskedRiderHyperSpinInfoDic, MaskedRiderHyperSpinInfoStr)
    SETTING_AT(Text, MaskedRiderIncrementStopSoundId, MaskedRiderFreeGameIncrementStopSoundId)
    SETTING(Text, MaskedRiderFreeGameIncrementLoopSoundId)
    SETTING(Text, MaskedRiderAnalyticsRespinModeBG)
    SETTING(Text, MaskedRiderAnalyticsRespinModeFG)
    SETTING(Text, MaskedRiderAnalyticsRespinSuffix)
    SETTING(Text, MaskedRiderReveal1SymbolId)
    SETTING(Text, MaskedRiderReveal2SymbolId)
    SETTING(Text, MaskedRiderFireFrame1SoundId)
    SETTING(Text, MaskedRiderFireFrame2SoundId)
    SETTING(Text, MaskedRiderFireFrame3SoundId)
    SETTING(Text, MaskedRiderFireFrame4SoundId)
    SETTING(Text, MaskedRiderCoinSpinSoundId)
    SETTING(Text, MaskedRiderCoinCollectionSoundId)
    SETTING(Text, MaskedRiderMiniWinSoundId)
    SETTING_AT(Text, MaskedRiderMajorWinSoundId, MaskedRiderHBConfirmSoundId)
    SETTING(Text, MaskedRiderHBConfirmSoundId)
    SETTING(Text, MaskedRiderHBCancelSoundId)
    SETTING(Text, MaskedRiderHBPopupSoundId)
    SETTING(Text, MaskedRiderReplacementSymbolsIds)
    SETTING_AT(Texts::Cached, MaskedRiderReplacementSymbolsArray, MaskedRiderReplacementSymbolsIds)

    std::string MaskedRiderGetRandomReplacementSymbolId() const {
        /* Picks anew on each call, so two calls for the same placeholder can give different
           symbols. WithReveals uses it when the reply names no symbol. */
        return ListExtensions::GetRandomItem(MaskedRiderReplacementSymbolsArray());
    }
};

/* The qualified name reaches the general settings. Without it, this function would find and call
   itself. */
inline MaskedRiderSettings GameSettings() { return {Corvane::GameSettings()}; }

}
