#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct EmailSubscriptionSettings : SettingsReader {
    SETTING(Text, EmailSubscriptionRewardAmount, "100,000")
};

}
