#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct SocialSettings : SettingsReader {
    SETTING(Text, FacebookFanpageLink)
    SETTING(Text, FacebookFanpageID)
    SETTING(Long, FacebookIncentiveDisplayOverBalance)
    SETTING(Long, FacebookIncentiveDisplayUnderBalance)
    SETTING(Long, FacebookIncentiveDailyLoginCount, "3")
    SETTING(Long, FacebookIncentiveOfferDismissMaxCount, "3")
    SETTING(Long, FacebookIncentiveCooldownInHours, "48")
    SETTING(Flag, FacebookIncentiveEnabled)
    SETTING(Flag, AllowAppleLogin)
};

}
