/*
 * Declares the settings of the holiday features. `CalendarRewardsUTCOffset` is in hours and is
 * added to UTC, so it is negative for a time zone behind UTC, and it also shifts the events that
 * last a month.
 */
#pragma once
#include "framework/core/economy/EconomyItemVO.h"
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct HolidaySettings : SettingsReader {
    SETTING(Text, HolidayEventCurrencyIds, "Rose&Chocolate&Letter")
    SETTING(Text, LootBoxOpenSoundId)
    SETTING(Text, LootBoxResetSoundId)
    SETTING(Text, HolidayEventRewardClaimedSoundId)
    SETTING(Int, CalendarRewardsUTCOffset)
    SETTING(Int, HolidayGiftHourInterval, "24")
    SETTING(Int, HolidayEventOfferCooldownInMinutes, "60")
    SETTING(Flag, HolidayEventBottomBarButtonEnabled)
    SETTING(EconomyItems::CachedUnlessEmpty, HolidayFloatingTextEconItems)
};

}
