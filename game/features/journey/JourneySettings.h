#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct JourneySettings : SettingsReader {
    SETTING(Text, JourneyAssetId)
    SETTING(Text, JourneyTileAssetId)
    SETTING(Text, JourneyCompletedAssetId)
    SETTING(Text, JourneyLocationNotificationAssetId)
    SETTING(Text, JourneyDefaultKeyArtAssetId)
    SETTING(Text, JourneyFUEKey, "JourneyIntro")
    SETTING(Text, JourneyFUEAssetId)
};

}
