/*
 * Declares the settings of UndeadEmpress, with the lists and pairs that are read from some of its
 * texts. Views and shared logic build the names at run time from the machine's title and a common
 * ending: the purchase popup asks for "BonusPopupEnterSoundId" and gets
 * `UndeadEmpressBonusPopupEnterSoundId`. A new name therefore has to be changed in both places.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::UndeadEmpress {

/* The four target numbers must rise from Bronze to Platinum, because `TierTargets` finds the tier
   by counting the targets that are met. With 10, 20, 30 and 40, 25 symbols meet two, which is
   Silver. With 10, 30, 20 and 40 they would also give Silver, though its 30 isn't reached. */
struct UndeadEmpressSettings : MachineSettings {
    /* Among the plain settings, only the first three have a value written here. */
    SETTING(Text, UndeadEmpressLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, UndeadEmpressConfigId, "UndeadEmpress")
    SETTING(Text, UndeadEmpressFreeGameConfigId, "UndeadEmpressFreeGame")
    SETTING(Text, UndeadEmpressCollectionSymbolId)
    SETTING(Text, UndeadEmpressBonusCollectionSymbolId)
    SETTING(Text, UndeadEmpressAdditionalBetArrStr)
    SETTING(Text, UndeadEmpressWildMultipliers)
    SETTING(Text, UndeadEmpressFreeGameIntroEnterSFXSoundId)
    SETTING(Text, UndeadEmpressFreeGameIntroLoopSoundId)
    SETTING(Text, UndeadEmpressFreeGameIntroExitSFXSoundId)
    SETTING(Text, UndeadEmpressFreeGameOutroEnterSFXSoundId)
    SETTING(Text, UndeadEmpressFreeGameOutroLoopSoundId)
    SETTING(Text, UndeadEmpressFreeGameOutroExitSFXSoundId)
    SETTING(Text, UndeadEmpressFreeGameIncrementLoopSoundId)
    SETTING(Text, UndeadEmpressIncrementStopSoundId)
    SETTING(Text, UndeadEmpressBonusGameIntroEnterSFXSoundId)
    SETTING(Text, UndeadEmpressBonusGameIntroLoopSoundId)
    SETTING(Text, UndeadEmpressAnticipationPrefix)
    SETTING(Text, UndeadEmpressCollectionAccumulationPrefix)
    SETTING(Text, UndeadEmpressBonusReelId)
    SETTING(Text, UndeadEmpressBonusSetId)
    SETTING(Text, UndeadEmpressBonusExtraFreeSpinSymbolId)
    SETTING(Text, UndeadEmpressBonusPopupConfirmSoundId)
    SETTING(Text, UndeadEmpressBonusPopupEnterSoundId)
    SETTING(Text, UndeadEmpressBonusPopupSelectSoundId)
    SETTING(Text, UndeadEmpressHyperBonusPopupSoundId)
    SETTING(Text, UndeadEmpressMusicHyperBonusPopupSoundId)
    SETTING(Text, UndeadEmpressHyperSpinInfoStr)
    SETTING(Text, UndeadEmpressExtraSpinAwardedSoundId)
    SETTING(Text, UndeadEmpressWWAppear1SoundId)
    SETTING(Text, UndeadEmpressWWMoveSoundId)
    SETTING(Text, UndeadEmpressWWWinSoundId)
    SETTING(Text, UndeadEmpressWWDisappearSoundId)
    SETTING(Text, UndeadEmpressBonusMusicLoopSoundId)
    SETTING(Text, UndeadEmpressBonusExtraSpinSFXSoundId)
    SETTING(Int, UndeadEmpressBronzeTargetNumber)
    SETTING(Int, UndeadEmpressSilverTargetNumber)
    SETTING(Int, UndeadEmpressGoldTargetNumber)
    SETTING(Int, UndeadEmpressPlatinumTargetNumber)
    SETTING_AT(Longs::CachedUnlessEmpty, UndeadEmpressAdditionalBetList, UndeadEmpressAdditionalBetArrStr)
    SETTING_AT(Longs::CachedUnlessEmpty, UndeadEmpressWildMultipliersList, UndeadEmpressWildMultipliers)
    SETTING_AT(BonusPairs, UndeadEmpressHyperSpinInfoDic, UndeadEmpressHyperSpinInfoStr)
};

/* Code in this namespace that calls `GameSettings()` gets this version, which adds the machine's
   own settings to the shared ones. */
inline UndeadEmpressSettings GameSettings() { return {Corvane::GameSettings()}; }

}
