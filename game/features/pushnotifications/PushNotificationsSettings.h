#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct PushNotificationsSettings : SettingsReader {
    SETTING(Text, PushNotificationPopupDays, "1&7&30")
    SETTING(Int, LocalNotifcationQuiteHoursStart, "22")
    SETTING(Int, LocalNotifcationQuiteHoursEnd, "8")
    SETTING(Flag, AllowPushNotificationStatusCheck)
};

}
