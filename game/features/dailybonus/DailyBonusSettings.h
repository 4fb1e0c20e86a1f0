#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct DailyBonusSettings : SettingsReader {
    SETTING(Text, DailyBonusCollectionSoundId, "collectSound")
    SETTING(Text, DailyBonusJackpotTuneId)
    SETTING(Int, DailyBonusExpiryAlertMinutes, "60")
    SETTING(Int, DailyBonusMaxRewardsCount, "5")
    SETTING(Int, DailyBonusIntervalMinutes, "240")
    SETTING(Float, DailyBonusWinAnimationTime, "2")
    SETTING(Float, DailyBonusJackpotAnimationTime, "4")
};

}
