#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::ReefCaptain {

struct ReefCaptainSettings : MachineSettings {
    SETTING(Text, ReefCaptainConfigId, "ReefCaptain")
    SETTING(Text, ReefCaptainFreeGameConfigId, "ReefCaptainFreeGame")
    SETTING(Text, ReefCaptainLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ReefCaptainIncrementStopSoundId)
    SETTING(Text, ReefCaptainFreeGameIncrementLoopSoundId)
    SETTING(Text, ReefCaptainFreeGameIntroLoopSoundId)
    SETTING(Text, ReefCaptainHyperSpinInfoStr)
    SETTING_AT(BonusPairs, ReefCaptainHyperSpinInfoDic, ReefCaptainHyperSpinInfoStr)
    SETTING(Text, ReefCaptainHyperBonusPopupConfirmSoundId)
    SETTING(Text, ReefCaptainHyperBonusPopupEnterSoundId)
    SETTING(Text, ReefCaptainHyperBonusPopupSelectSoundId)
    SETTING(Text, ReefCaptainSymbolAccSoundId)
    SETTING(Text, ReefCaptainSymbolLockingWildAppearSoundId)
    SETTING(Text, ReefCaptainFreeGameExtraFreeSpinSoundId)
    SETTING(Text, ReefCaptainExtraFreeSpinWinSoundId)
    SETTING(Text, ReefCaptainAccSymbolId)
    SETTING(Text, ReefCaptainWildMultiplierSymbolId)
    SETTING(Text, ReefCaptainExtraFreeSpinSymbolId)
    SETTING(Text, ReefCaptainJackpotSymbolId)
    SETTING(Text, ReefCaptainFreeSpinsInfoStr)
    SETTING(Text, ReefCaptainAdditionalBetArrStr)
    SETTING(Int, ReefCaptainBaseGameNumberOfSpins)
    SETTING_AT(Texts, ReefCaptainWildMultipliersArr, ReefCaptainWildMultipliers)
    SETTING_AT(IntCouples::CachedAtOnce, ReefCaptainFreeGameInfoList, ReefCaptainFreeSpinsInfoStr)
    SETTING_AT(ShortCouples::CachedAtOnce, ReefCaptainFreeSpinsInfoList, ReefCaptainFreeSpinsInfoStr)
    SETTING_AT(Longs::CachedUnlessEmpty, ReefCaptainAdditionalBetList, ReefCaptainAdditionalBetArrStr)
};

inline ReefCaptainSettings GameSettings() { return {Corvane::GameSettings()}; }

}
