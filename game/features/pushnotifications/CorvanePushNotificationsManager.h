#pragma once
#include "engine/core/Routine.h"
#include "game/features/pushnotifications/LocalNotificationScheduler.h"

namespace Com::Velquor::Corvane {

// The game's notifications. It registers the device with the backend, then schedules the game's own reminders, and reports notifications
// that arrive or are tapped as events and to analytics.
class CorvanePushNotificationsManager : public DevicePushNotificationsManager {
public:
    static constexpr const char* PushCampaignIdKey = "pcid";
    static constexpr const char* DeepLinkIdKey = "deepLinkId";

    // Whether the popup that asks to allow notifications is due again. Call it last: if it returns true, the popup counts as shown.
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
    Ptr<LocalNotificationScheduler> localNotificationScheduler; // null while the settings disable local notifications
    Running openingSettings;
};

}
