#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct PushNotificationEvents {
    static constexpr const char* OnPushNotificationClicked = "CorvanePushNotificationsEvent.OnPushNotificationClicked";
    static constexpr const char* OnLocalNotificationClicked = "CorvanePushNotificationsEvent.OnLocalNotificationClicked";
};

}
