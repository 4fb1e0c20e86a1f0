#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::CauldronCoins {

struct CauldronCoinsSettings : MachineSettings {
    SETTING(Text, CauldronCoinsConfigId, "CauldronCoins")
    SETTING(Text, CauldronCoinsFreeGameConfigId, "CauldronCoinsFreeGame")
    SETTING(Text, CauldronCoinsLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, CauldronCoinsIncrementStopSoundId)
    SETTING(Text, CauldronCoinsFreeGameIncrementLoopSoundId)
    SETTING(Text, CauldronCoinsFreeGameIntroLoopSoundId)
    SETTING_AT(BonusPairs, CauldronCoinsHyperSpinInfoDic, CauldronCoinsHyperBonusInfoStr)
    SETTING(Text, CauldronCoinsHyperBonusInfoStr)
    SETTING(Text, CauldronCoinsAnalyticsExtraParam)
    SETTING(Text, CauldronCoinsFreeGameOutroAudioId)
    SETTING(Text, CauldronCoinsExtraSpinsAudioId)
    SETTING(Text, CauldronCoinsAdditionalBetArrStr)
    SETTING(Text, CauldronCoinsStarLandAudioId)
    SETTING(Text, CauldronCoinsWildMultipliers)
    SETTING(Text, CauldronCoinsCashpotsValues)
    SETTING(Text, CauldronCoinsBonusAttentionSoundIdPrefix)
    SETTING_AT(Longs::CachedUnlessEmpty, CauldronCoinsAdditionalBetList, CauldronCoinsAdditionalBetArrStr)
    SETTING_AT(Longs::CachedUnlessEmpty, CauldronCoinsWildMultipliersList, CauldronCoinsWildMultipliers)
    SETTING_AT(RisingLongsByInt::CachedAtOnce, CauldronCoinsCashpotsValuesDic, CauldronCoinsCashpotsValues)
};

inline CauldronCoinsSettings GameSettings() { return {Corvane::GameSettings()}; }

}
