#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/notifications/DevicePushNotificationsManager.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

ENUM(NotificationTargetGroup, None, InvitedUsers, Everyone, VIP1OrHigher, VIP2OrHigher, VIP3OrHigher, VIP4OrHigher, VIP5OrHigher, NewUser,
     ClubMember)

// A reminder that the game schedules by itself: at each start, or on a game event.
struct LocalNotificationVO : BaseValueObject {
    bool Active = false, AutoStart = false, OneTime = false;
    int NotificationId = 0; // unique among the rows
    std::string NotificationProfile;
    std::string Title, Content;         // keys of texts
    std::int64_t DisplayTimestamp = 0;  // Unix seconds of its earliest showing
    std::int64_t MinDelayInSeconds = 0; // counts once that has passed
    std::int64_t EndTimestamp = 0;      // 0: never
    int RepeatEverySeconds = 0;
    std::int64_t CooldownInSeconds = 0;
    std::string CooldownBehavior, QuietHoursBehavior, TargetGroup;
    std::string SetEvent; // at most one row names an event

    DateTime Start() const;
    DateTime End() const;

    FIELDS(LocalNotificationVO, BaseValueObject, Active, AutoStart, OneTime, NotificationId, NotificationProfile, Title, Content,
           DisplayTimestamp, MinDelayInSeconds, EndTimestamp, RepeatEverySeconds, CooldownInSeconds, CooldownBehavior, QuietHoursBehavior,
           TargetGroup, SetEvent)
};

// Schedules the rows of "LocalNotification" that are meant for this player, and cancels those that are not.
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
