/*
 * Reads the length of a VIP period in days, by default 30.
 */
#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct VIPSettings : SettingsReader {
    SETTING(Int, VIPStatusDurationInDays, "30")
};

}
