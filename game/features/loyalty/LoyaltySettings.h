/*
 * Typed settings of the loyalty feature, read through `GameSettings<LoyaltySettings>()`, as the
 * booking and confirmation pages do for the resort fee that they print.
 */
#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct LoyaltySettings : SettingsReader {
    SETTING(Text, LoyaltyRewardsFUEKey, "LoyaltyRewardsIntro")
    SETTING(Text, LoyaltyRewardsFUEPopupAssetId)
    SETTING(Text, LoyaltyTOSLink, "https://corvane.example/loyalty-terms")
    SETTING(Int, BuffetPriceInGem, "500")
    SETTING(Int, LoyaltyCancellationExpiryHours, "48")
    SETTING(Int, LoyaltyResortFee)
    SETTING(Flag, AllowLoyaltyRewardsTCPopup)
    SETTING(Flag, HideQuillavane)
};

}
