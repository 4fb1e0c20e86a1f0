#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct DailyRewardsSettings : SettingsReader {
    SETTING(Text, MultipliersFUEKey, "MultipliersIntro")
    SETTING(Text, DailyRewardOpenChestSoundId)
    SETTING(Text, MultiplierStampSoundId)
    SETTING(Text, DailyLoginBonusWheelSpinSoundId)
    SETTING(Int, DailyRewardsMultiplierDurationDays, "7")
    SETTING(Int, MultiplierLevelDecreaseIntervalMinutes, "2880")
    SETTING(Int, ConsecutiveLoginCountMax, "7")
    SETTING(Int, DailyLoginBonusWheelNumberOfSpins, "4")
    SETTING(Long, CoinRewardsPerConsecutiveLogin, "2000")
    SETTING(Long, CoinRewardsPerClanLevel, "2000")
    SETTING(Float, DailyLoginBonusWheelSpinTimeSeconds, "5")
    SETTING(Double, MultiplierLevelIncreaseRate, "0.1")
    SETTING(Double, MultiplierFreeLevelsMax, "2")
    SETTING(Flag, AllowDailyLoginBonusAutoCollect)
};

}
