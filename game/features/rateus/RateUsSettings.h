/*
 * Declares the settings behind the prompts that ask the player to rate the game: a link for each
 * platform, popup ids for the different occasions, and minimum values and intervals. A value given
 * here is text, even for a number.
 */
#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct RateUsSettings : SettingsReader {
    SETTING(Text, RateUsGameLinkIos, "https://corvane.example/rate")
    SETTING(Text, RateUsGameLinkAndroid, "https://corvane.example/rate")
    SETTING(Text, RateUsRoomBookedPopupId)
    SETTING(Text, RateUsBuffetBookedPopupId)
    SETTING(Text, RateUsCheckoutPopupId)
    SETTING(Text, RateUsBigWinPopupId)
    SETTING(Int, RateUsMinimumLevel, "10")
    SETTING(Int, RateUsDayInterval, "30")
    SETTING(Int, RateUsBigWinHourInterval, "72")
    SETTING(Int, RateUsUniversalHourInterval, "72")
    SETTING(Int, RateUsPopupMinPlayerAge, "3")
    SETTING(Long, RateUsBigWinMultiplierRequired, "20")
    SETTING(Flag, EnableRateUsLobbyPopup)
    SETTING(Flag, AllowIOSNativeRateUsPrompt)
};

}
