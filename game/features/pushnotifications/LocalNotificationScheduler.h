#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/notifications/DevicePushNotificationsManager.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

ENUM(NotificationTargetGroup, None, InvitedUsers, Everyone, VIP1OrHigher, VIP2OrHigher, VIP3OrHigher, VIP4OrHigher, VIP5OrHigher, NewUser,
     ClubMember)

// A reminder that the game schedules on the device, at each start or on a game event.
struct LocalNotificationVO : BaseValueObject {
    bool Active = false, AutoStart = false, OneTime = false;
    int NotificationId = 0; // the device knows the reminder by this number; different in each row
    std::string NotificationProfile;
    std::string Title, Content;         // keys of texts
    std::int64_t DisplayTimestamp = 0;  // the reminder isn't shown before this time, in Unix seconds
    std::int64_t MinDelayInSeconds = 0; // if `DisplayTimestamp` has passed when the reminder is scheduled, it is shown after this delay
    std::int64_t EndTimestamp = 0;      // Unix seconds; 0 for no end
    int RepeatEverySeconds = 0;
    std::int64_t CooldownInSeconds = 0;
    std::string CooldownBehavior, QuietHoursBehavior, TargetGroup;
    std::string SetEvent; // the game event that schedules the reminder

    DateTime Start() const;
    DateTime End() const;

    FIELDS(LocalNotificationVO, BaseValueObject, Active, AutoStart, OneTime, NotificationId, NotificationProfile, Title, Content,
           DisplayTimestamp, MinDelayInSeconds, EndTimestamp, RepeatEverySeconds, CooldownInSeconds, CooldownBehavior, QuietHoursBehavior,
           TargetGroup, SetEvent)
};

// Schedules the reminders in the table "LocalNotification" that are meant for this player, and cancels the others.
class LocalNotificationScheduler : public Object {
public:
    static bool IsValidTargetGroup(const LocalNotificationVO& row);

    explicit LocalNotificationScheduler(DevicePushNotificationsManager& manager);

    void ScheduleLocalNotifications();
    void Schedule(const LocalNotificationVO& row, DateTime time, bool checkAutoStart);

private:
    DevicePushNotificationsManager& manager;
};

}
