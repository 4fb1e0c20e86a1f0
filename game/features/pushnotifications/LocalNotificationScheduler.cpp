#include "game/features/pushnotifications/LocalNotificationScheduler.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clans/ClansContract.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(LocalNotification, LocalNotificationVO)

namespace {

constexpr int NewUserDays = 8;

DateTime LocalDateOf(std::int64_t unixSeconds, DateTime ofZero) {
    return unixSeconds == 0 ? ofZero : DateTimeExtensions::FromUnixTimeSecondsToUTC(unixSeconds).ToLocalTime();
}

}

DateTime LocalNotificationVO::Start() const { return LocalDateOf(DisplayTimestamp, DateTime::MinValue()); }
DateTime LocalNotificationVO::End() const { return LocalDateOf(EndTimestamp, DateTime::MaxValue()); }

LocalNotificationScheduler::LocalNotificationScheduler(DevicePushNotificationsManager& manager) : manager(manager) {
    for (const Ptr<LocalNotificationVO>& row : GameEngine::GetVOList<LocalNotificationVO>())
        if (!row->SetEvent.empty())
            GameEngine::AddEventListener(row->SetEvent, {this, [this, row] { Schedule(*row, ServerTime::Now(), false); }});
}

void LocalNotificationScheduler::ScheduleLocalNotifications() {
    for (const Ptr<LocalNotificationVO>& row : GameEngine::GetVOList<LocalNotificationVO>()) Schedule(*row, ServerTime::Now(), true);
}

void LocalNotificationScheduler::Schedule(const LocalNotificationVO& row, DateTime time, bool checkAutoStart) {
    const bool hasEnded = row.End() < time;
    if (hasEnded || !row.Active) {
        GameEngine::LogEntry(">> Notifications >> Canceling Notification {0} due to not being active {1} or hasEnded {2}", row.Id,
                             row.Active, hasEnded);
        return manager.HideAndCancelNotification(row.NotificationId);
    }
    if (checkAutoStart && !row.AutoStart) return;

    const bool oneTimeAndSeen = row.OneTime && manager.SeenNotification(row.NotificationId), validTargetGroup = IsValidTargetGroup(row);
    if (oneTimeAndSeen || !validTargetGroup) {
        GameEngine::LogEntry(
            ">> Notifications >> Canceling Notification {0} due to [oneTimeAndSeen {1}, hasEnded {2}, validTargetGroup {3}]", row.Id,
            oneTimeAndSeen, hasEnded, validTargetGroup);
        return manager.HideAndCancelNotification(row.NotificationId);
    }

    DateTime due = row.Start();
    GameEngine::LogEntry(">> Notifications >> Attempting to schedule {0} at {1}. Current Time : {2}", row.Id, due.ToString(),
                         time.ToString());
    if (due < time) due = time.AddSeconds(row.MinDelayInSeconds);
    if (due >= row.End()) return;

    GameEngine::LogEntry(">> Notifications >> Scheduling {0} at {1}", row.Id, due.ToString());
    manager.HideAndCancelNotification(row.NotificationId);
    manager.ScheduleNotification(due,
                                 {.title = GameEngine::GetLocalizedString(row.Title),
                                  .text = GameEngine::GetLocalizedString(row.Content),
                                  .id = row.NotificationId,
                                  .repeatInterval = row.RepeatEverySeconds,
                                  .profile = row.NotificationProfile},
                                 MiscUtils::TryParseEnum<CooldownBehavior>(row.QuietHoursBehavior),
                                 {row.CooldownInSeconds, MiscUtils::TryParseEnum<CooldownBehavior>(row.CooldownBehavior)});
}

bool LocalNotificationScheduler::IsValidTargetGroup(const LocalNotificationVO& row) {
    using enum NotificationTargetGroup;
    const Ref<PlayerStatsStateController> stats = CorvaneEngine::PlayerStats();
    const auto group = MiscUtils::TryParseEnum<NotificationTargetGroup>(row.TargetGroup);
    if (group >= VIP1OrHigher && group <= VIP5OrHigher) return stats->VipLevel() > int(group) - int(VIP1OrHigher);
    switch (group) {
    case InvitedUsers: return !stats->PlayerStatsTO()->InvitationalNumber.empty();
    case Everyone: return true;
    case NewUser: return stats->AgeInDays() < NewUserDays;
    case ClubMember: return IClans::HasClan();
    default: return false;
    }
}

}
