#pragma once
#include "framework/core/services/IGameService.h"
#include "framework/services/notifications/IDeviceNotifications.h"

namespace Com::Velquor::Pelmont {

// What happens to a notification whose time falls into the quiet hours, or too soon after the last one with the same id: `DisplayAfter`
// delays it, `ForceDisplay` shows it all the same, and `None` and `NeverDisplay` both drop it.
ENUM(CooldownBehavior, None, NeverDisplay, DisplayAfter, ForceDisplay)

// Schedules single notifications on the device, and remembers across runs which are scheduled, which were seen and when each was last
// due. All times are local, as `ServerTime::Now` returns them. A game derives a class of its own, which knows the quiet hours and what a
// notification means.
class DevicePushNotificationsManager : public Object, public virtual IGameService {
public:
    static constexpr const char* SCHEDULED_IDS_KEY = "DevicePushNotificationsManager.ScheduleIds";
    static constexpr const char* SEEN_IDS_KEY = "DevicePushNotificationsManager.SeenIds";
    static constexpr const char* SCHEDULE_ID_LAST_SEEN = "DevicePushNotificationsManager.Last_Seen_{0}";

    // The least time between two notifications with the same id.
    struct Cooldown {
        std::int64_t seconds = 0;
        CooldownBehavior behavior = CooldownBehavior::None;
    };

    void Init(bool handleClicks);
    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Core; }
    void Destroy() override;

    // Schedules a notification. Does nothing if one with the same id was scheduled before, even if it has already been shown: to schedule
    // it again, first call `CancelNotification`.
    void ScheduleNotification(DateTime time, const NotificationContent& content, CooldownBehavior quietHours = CooldownBehavior::None);
    void ScheduleNotification(double seconds, const NotificationContent& content, CooldownBehavior quietHours = CooldownBehavior::None);
    // Like the two functions above, but also keeps the time `cooldown` between two notifications with the same id.
    void ScheduleNotification(DateTime time, const NotificationContent& content, CooldownBehavior quietHours, Cooldown cooldown);

    bool SeenNotification(int id) const { return seenNotificationIds.Contains(id); }
    void CancelNotification(int id);
    void CancelAllNotifications();
    void HideNotification(int id) { device->Hide(id); }
    void HideAllNotifications() { device->HideAll(); }
    void HideAndCancelNotification(int id) { HideNotification(id), CancelNotification(id); }
    bool NotificationEnabled() const { return device->IsEnabled(); }

    virtual bool IsQuiteHours(DateTime time) const = 0;
    virtual DateTime ToQuietTimeEnd(DateTime time) const = 0;

protected:
    explicit DevicePushNotificationsManager(Ptr<IDeviceNotifications> device) : device(std::move(device)) {}

    virtual void SendRegistrationId() = 0;
    virtual void OnNotificationsReceivedHandler(const List<ReceivedNotification>& notifications) = 0;
    virtual void OnNotificationClickedHandler(const ReceivedNotification& notification) = 0;

    void MarkAsSeen(int id);

    const Ptr<IDeviceNotifications> device;
    std::string providerName, registrationId; // the address for push notifications to this device; the id is never logged or stored

private:
    void OnSendRegistrationIdHandler(const std::string& provider, const std::string& token);

    List<int> scheduledNotificationIds, seenNotificationIds;
};

}
