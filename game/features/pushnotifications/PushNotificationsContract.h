#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Sent when notifications have arrived, or when the player has tapped one.
class CorvanePushNotificationsEvent : public BaseGameEvent {
public:
    static constexpr const char* OnPushNotificationsRecieved = "CorvanePushNotificationsEvent.OnPushNotificationsRecieved";
    static constexpr const char* OnLocalNotificationsRecieved = "CorvanePushNotificationsEvent.OnLocalNotificationsRecieved";
    static constexpr const char* OnPushNotificationClicked = "CorvanePushNotificationsEvent.OnPushNotificationClicked";
    static constexpr const char* OnLocalNotificationClicked = "CorvanePushNotificationsEvent.OnLocalNotificationClicked";
    static constexpr const char* OnDeepLinkNotificationClick = "CorvanePushNotificationsEvent.OnDeepLinkNotificationClick";

    explicit CorvanePushNotificationsEvent(std::string_view eventType, std::string_view deepLinkVoId = {})
        : BaseGameEvent(eventType), DeepLinkVoId(deepLinkVoId) {}

    std::string DeepLinkVoId;
};

// Sent when the device has got its push token. Services that send notifications of their own need the token. Never log or store it.
class PushTokenEvent : public BaseGameEvent {
public:
    static constexpr const char* OnPushToken = "PushTokenEvent.OnPushToken";

    explicit PushTokenEvent(std::string_view token) : BaseGameEvent(OnPushToken), Token(token) {}

    std::string Token;
};

}
