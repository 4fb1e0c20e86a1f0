#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct GiftsSettings : SettingsReader {
    SETTING(Int, GiftCoins)
};

}
