#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct GiftsSettings : SettingsReader {
    SETTING(Int, GiftCoins) // the coins in a gift to a friend
};

}
