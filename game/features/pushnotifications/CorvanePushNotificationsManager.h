#pragma once
#include "engine/core/Routine.h"
#include "game/features/pushnotifications/LocalNotificationScheduler.h"

namespace Com::Velquor::Corvane {

// The game's notifications. It registers the device with the backend, and only then schedules the game's own reminders; what arrives or
// is tapped becomes analytics and events.
class CorvanePushNotificationsManager : public DevicePushNotificationsManager {
public:
    static constexpr const char* PushCampaignIdKey = "pcid";
    static constexpr const char* DeepLinkIdKey = "deepLinkId";

    // True counts as a showing of the popup, so it is the last thing to ask.
    static bool IsPushNotificationsPopupValidDayWise();

    explicit CorvanePushNotificationsManager(Ptr<IDeviceNotifications> device);
    void Destroy() override;

    bool IsPushNotificationEnabled() const { return NotificationEnabled(); }
    void OpenNativeAppNotificationsSettings();
    void ScheduleLocalNotifications();

    bool IsQuiteHours(DateTime time) const override;
    DateTime ToQuietTimeEnd(DateTime time) const override;

private:
    enum class EventLoggingType { Received, Clicked };

    void SendRegistrationId() override;
    Routine RegisterToken();
    void OnNotificationsReceivedHandler(const List<ReceivedNotification>& notifications) override;
    void OnNotificationClickedHandler(const ReceivedNotification& notification) override;
    void LogPushNotificationEvent(const ReceivedNotification& notification, EventLoggingType type) const;

    Dictionary<int, Ptr<LocalNotificationVO>> localNotificationsIdsDictionary;
    Ptr<LocalNotificationScheduler> localNotificationScheduler; // none while local notifications are switched off
    Running openingSettings;
};

}
