/*
 * Puts rules in front of the device's own scheduler: an id is scheduled only once, quiet hours are
 * kept, and a cooldown can hold between two notifications with the same id. The overload with a
 * cooldown first settles the time and then calls the plain one, which checks the id and the quiet
 * hours, and passes the notification to the device. The two id lists and the last due times are in
 * the preferences, so they outlast a run. `Init` must come first, as it loads the lists and
 * connects the device.
 */
#include "framework/services/notifications/DevicePushNotificationsManager.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Preferences.h"
#include "framework/core/GameEngine.h"
#include "framework/core/time/ServerTime.h"

namespace Com::Velquor::Pelmont {

namespace {

List<int> PopulateIdList(std::string_view key) {
    List<int> ids;
    // Pieces that aren't numbers are skipped, so a damaged entry costs only itself: "3&x&8" gives
    // 3 and 8.
    for (const std::string& piece : Text::Split(Preferences::GetString(key).value_or(""), '&'))
        if (const std::optional<int> id = Parse::Int(piece)) ids.Add(*id);
    return ids;
}

// Stores a list of notifications' ids. Call this after every change, as a phone may end the game at any time.
void StoreIdList(std::string_view key, const List<int>& ids) { Preferences::SetString(key, Text::Join(ids, "&")); }

}

void DevicePushNotificationsManager::Init(bool handleClicks) {
    scheduledNotificationIds = PopulateIdList(SCHEDULED_IDS_KEY);
    seenNotificationIds = PopulateIdList(SEEN_IDS_KEY);
    // The handlers must be set before `Initialize`, since a device may send its token within that
    // call, as `StandInNotifications` does. The lists are loaded before that, so that a handler
    // finds them filled.
    device->onRegistrationId = {this, &DevicePushNotificationsManager::OnSendRegistrationIdHandler};
    if (handleClicks) device->onClicked = {this, &DevicePushNotificationsManager::OnNotificationClickedHandler};
    device->onReceived = {this, &DevicePushNotificationsManager::OnNotificationsReceivedHandler};
    device->Initialize();
    GameEngine::LogEntry(">> Notifications >> Initialized [enabled:{0} handleClicks:{1}]", NotificationEnabled(), handleClicks);
}

void DevicePushNotificationsManager::Destroy() {
    // The device is held by a shared pointer and may live longer than this object, so it must not
    // keep delegates into it. What is scheduled stays scheduled.
    device->onRegistrationId = {};
    device->onClicked = {};
    device->onReceived = {};
    GameEngine::LogEntry(">> Notifications >> Destroyed");
}

void DevicePushNotificationsManager::OnSendRegistrationIdHandler(const std::string& provider, const std::string& token) {
    GameEngine::LogEntry(">> Notifications >> A push token has arrived from [{0}]", provider);
    // Both fields are set before `SendRegistrationId`, which gets no arguments and has to read
    // them.
    providerName = provider;
    registrationId = token;
    SendRegistrationId();
}

void DevicePushNotificationsManager::ScheduleNotification(DateTime time, const NotificationContent& content, CooldownBehavior quietHours) {
    const int id = content.id;
    if (scheduledNotificationIds.Contains(id))
        return GameEngine::DebugMsg(">> Notifications >> Notification Request [{0}] Failed due to already scheduled", id);
    if (IsQuiteHours(time) && quietHours != CooldownBehavior::ForceDisplay) {
        // Of the behaviours left here, only `DisplayAfter` goes on, with a later time; the others
        // end the request with nothing scheduled or stored.
        if (quietHours != CooldownBehavior::DisplayAfter)
            return GameEngine::DebugMsg(">> Notifications >> Notification Request [{0}] Failed due to quiet time", id);
        time = ToQuietTimeEnd(time);
    }
    GameEngine::DebugMsg(">> Notifications >> Notification Request [{0}] Succeeded for {1}", id, time.ToString());

    // The id isn't in the list at this point, so this only clears what the device may still show
    // or hold under it. It must come before `Schedule`, or it would cancel the new notification.
    HideAndCancelNotification(id);
    device->Schedule(time, content);
    scheduledNotificationIds.Add(id);
    StoreIdList(SCHEDULED_IDS_KEY, scheduledNotificationIds);
    // Stores the time after any delay, so that a later cooldown counts from when the notification
    // was really due.
    Preferences::SetString(Format(SCHEDULE_ID_LAST_SEEN, id), time.ToString());
}

void DevicePushNotificationsManager::ScheduleNotification(double seconds, const NotificationContent& content, CooldownBehavior quietHours) {
    ScheduleNotification(ServerTime::Now().AddSeconds(seconds), content, quietHours);
}

void DevicePushNotificationsManager::ScheduleNotification(DateTime time, const NotificationContent& content, CooldownBehavior quietHours,
                                                          Cooldown cooldown) {
    const int id = content.id;
    const std::optional<std::string> stored = Preferences::GetString(Format(SCHEDULE_ID_LAST_SEEN, id));
    if (cooldown.seconds <= 0 || !stored) return ScheduleNotification(time, content, quietHours);

    const std::optional<DateTime> last = DateTime::TryParse(*stored);
    if (!last) GameEngine::LogWarning("Unable to parse last seen time on local notification");
    // `last` is the time of the latest notification with this id. If it is still to come, the player hasn't seen that notification, so the
    // new one may come at any time.
    const DateTime end = last && *last <= ServerTime::Now() ? last->WithKind(DateTimeKind::Local).AddSeconds(cooldown.seconds) : time;
    // If the last one was due at 12:00 and the cooldown is 3600 seconds, `end` is 13:00: a request
    // for 12:30 is too early, one for 13:00 is not. Where no cooldown applies, or the stored time
    // can't be read, `end` equals `time` and this is false.
    if (end > time) {
        switch (cooldown.behavior) {
        case CooldownBehavior::DisplayAfter:
            GameEngine::LogEntry(">> Notifications >> Padding Notification due to Cooldown End [id:{0} time:{1} cooldownEnd:{2} diff:{3}]",
                                 id, time.ToString(), end.ToString(), end - time);
            time = end;
            break;
        case CooldownBehavior::ForceDisplay:
            GameEngine::LogEntry(">> Notifications >> Ignoring cooldown on local notification {0}", id);
            break;
        default: return GameEngine::LogWarning(">> Notifications >> Unable to schedule local notification {0} due to cooldown", id);
        }
    }
    // The quiet hours are checked after the cooldown, so a time that was moved to the cooldown's
    // end can't slip into them.
    ScheduleNotification(time, content, quietHours);
}

void DevicePushNotificationsManager::CancelNotification(int id) {
    device->Cancel(id);
    // The device is told in any case, but the list is written only if the id was in it.
    if (scheduledNotificationIds.Remove(id)) StoreIdList(SCHEDULED_IDS_KEY, scheduledNotificationIds);
}

void DevicePushNotificationsManager::CancelAllNotifications() {
    device->CancelAll();
    // Empties the list and tells in the same step whether there was anything to remove from the
    // preferences.
    if (!std::exchange(scheduledNotificationIds, {}).IsEmpty()) StoreIdList(SCHEDULED_IDS_KEY, {});
}

void DevicePushNotificationsManager::MarkAsSeen(int id) {
    if (SeenNotification(id)) return;
    seenNotificationIds.Add(id);
    StoreIdList(SEEN_IDS_KEY, seenNotificationIds);
}

}
