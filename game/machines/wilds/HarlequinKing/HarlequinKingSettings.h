#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::HarlequinKing {

struct HarlequinKingSettings : MachineSettings {
    SETTING(Text, HarlequinKingLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, HarlequinKingConfigId, "HarlequinKing")
    SETTING(Text, HarlequinKingFreeGameConfigId, "HarlequinKingFreeGame")
    SETTING(Text, HarlequinKingIncrementStopSoundId)
    SETTING(Text, HarlequinKingFreeGameIncrementLoopSoundId)
    SETTING(Text, HarlequinKingFreeGameIntroLoopSoundId)
    SETTING(Text, HarlequinKingHyperBonusPopupConfirmSoundId)
    SETTING(Text, HarlequinKingHyperBonusPopupEnterSoundId)
    SETTING(Text, HarlequinKingHyperBonusPopupSelectSoundId)
    SETTING(Text, HarlequinKingHyperSpinInfoStr)
    SETTING_AT(BonusPairs, HarlequinKingHyperSpinInfoDic, HarlequinKingHyperSpinInfoStr)
    SETTING(Text, HarlequinKingAdditionalBetArrStr)
    SETTING_AT(Longs::CachedUnlessEmpty, HarlequinKingAdditionalBetList, HarlequinKingAdditionalBetArrStr)
    SETTING(Text, HarlequinKingWildMultipliers)
    SETTING_AT(Longs::CachedUnlessEmpty, HarlequinKingWildMultipliersList, HarlequinKingWildMultipliers)
    SETTING(Text, HarlequinKingAnticipationSoundPrefix)
    SETTING(Text, HarlequinKingExtraFreeSpinsSymbolId)
    SETTING(Text, HarlequinKingFreeGameExtraFreeSpinSoundId)
    SETTING(Text, HarlequinKingProgressiveSymbolId)
};

inline HarlequinKingSettings GameSettings() { return {Corvane::GameSettings()}; }

}
