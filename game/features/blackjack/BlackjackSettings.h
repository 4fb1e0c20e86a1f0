#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct BlackjackSettings : SettingsReader {
    SETTING(Text, BlackjackMinBetMultipliersStr)
    SETTING(Text, BlackjackBundleId)
    SETTING(Text, BlackjackBetDown)
    SETTING(Text, BlackjackBetUp)
    SETTING(Text, BlackjackBackgroundMusicAudioId)
    SETTING(Text, BlackjackCardsShuffleAudioId)
    SETTING(Text, BlackjackBustAudioId)
    SETTING(Text, BlackjackLoseAudioId)
    SETTING(Text, BlackjackPushAudioId)
    SETTING(Text, BlackjackWinAudioId)
    SETTING(Text, BlackjackWinBlackjackAudioId)
    SETTING(Text, BlackjackDealOneCardPrefix)
    SETTING(Int, BlackjackDealOneCardCount, "3")
    SETTING(Flag, BlackjackAllowGemEarning)
    SETTING_AT(Longs::CachedUnlessEmpty, BlackjackMinBetMultipliersList, BlackjackMinBetMultipliersStr)
};

}
