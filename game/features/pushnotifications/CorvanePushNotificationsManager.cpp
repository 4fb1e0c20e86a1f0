#include "game/features/pushnotifications/CorvanePushNotificationsManager.h"

#include "engine/core/text/Text.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/pushnotifications/PushNotificationsContract.h"
#include "game/features/pushnotifications/PushNotificationsSettings.h"
#include "game/features/social/SocialContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr BackendService<BaseServiceResponse, std::string, SecretField, std::string> RegisterPushNotificationTokenService{
    "playerService", "registerPushNotificationToken"};

constexpr const char* PopupShowCountKey = "PN_POPUP_SHOW_COUNT";
constexpr const char* LastPopupDayKey = "LAST_PN_POPUP_DAY";
constexpr double OpenSettingsDelay = 0.183;

// The id of the campaign for which the notification was sent. Empty if the game itself has scheduled it on the device.
std::string GetPushCampaignId(const ReceivedNotification& notification) {
    return notification.userData.Get(CorvanePushNotificationsManager::PushCampaignIdKey);
}

bool IsPushNotification(const ReceivedNotification& notification) { return !GetPushCampaignId(notification).empty(); }

void LogUserData(std::string_view handler, const ReceivedNotification& notification) {
    List<std::string> entries;
    for (const auto& [key, value] : notification.userData) entries.Add(key + " = " + value);
    GameEngine::DebugMsg(">> Notifications >> {0} [{1}]", handler, Text::Join(entries, ", "));
    for (const std::string& entry : entries) GameEngine::DebugMsg(entry);
}

struct QuietHours {
    int start = GameSettings<PushNotificationsSettings>().LocalNotifcationQuiteHoursStart(),
        end = GameSettings<PushNotificationsSettings>().LocalNotifcationQuiteHoursEnd();

    bool IsSameDay() const { return start < end; }
};

}

CorvanePushNotificationsManager::CorvanePushNotificationsManager(Ptr<IDeviceNotifications> device)
    : DevicePushNotificationsManager(std::move(device)) {
    for (const Ptr<LocalNotificationVO>& row : GameEngine::GetVOList<LocalNotificationVO>())
        localNotificationsIdsDictionary.Set(row->NotificationId, row);
    if (GameSettings().EnableLocalNotifications()) localNotificationScheduler = Create<LocalNotificationScheduler>(*this);
}

void CorvanePushNotificationsManager::Destroy() {
    localNotificationsIdsDictionary.Clear();
    localNotificationScheduler = nullptr;
    DevicePushNotificationsManager::Destroy();
}

void CorvanePushNotificationsManager::SendRegistrationId() {
    if (auto* social = GameEngine::FindService<ISocialLogin>()) social->RegisterPushNotificationToken(registrationId);
    GameEngine::Dispatch<PushTokenEvent>(registrationId);
    Start(RegisterToken());
}

Routine CorvanePushNotificationsManager::RegisterToken() {
    auto registered = RegisterPushNotificationTokenService(GameEngine::GameVersion(), registrationId, providerName,
                                                           {.hasSpinner = false, .isRecoverable = true});
    co_await registered;
    if (!registered) co_return GameEngine::LogError("RegisterPushNotificationTokenService failed.");
    GameEngine::LogEntry(">> Notifications >> RegisterPushNotificationTokenService success.");
    if (GameSettings().EnableLocalNotifications()) ScheduleLocalNotifications();
    else CancelAllNotifications();
}

void CorvanePushNotificationsManager::ScheduleLocalNotifications() {
    if (localNotificationScheduler) localNotificationScheduler->ScheduleLocalNotifications();
}

void CorvanePushNotificationsManager::OnNotificationsReceivedHandler(const List<ReceivedNotification>& notifications) {
    using Event = CorvanePushNotificationsEvent;
    for (const ReceivedNotification& notification : notifications) {
        LogPushNotificationEvent(notification, EventLoggingType::Received);
        LogUserData("OnNotificationsReceivedHandler", notification);
    }
    if (notifications.Any(IsPushNotification)) GameEngine::Dispatch<Event>(Event::OnPushNotificationsRecieved);
    if (!notifications.All(IsPushNotification)) GameEngine::Dispatch<Event>(Event::OnLocalNotificationsRecieved);
}

void CorvanePushNotificationsManager::OnNotificationClickedHandler(const ReceivedNotification& notification) {
    using Event = CorvanePushNotificationsEvent;
    LogUserData("OnNotificationClickedHandler", notification);
    if (const std::string linkId = notification.userData.Get(DeepLinkIdKey); !linkId.empty())
        GameEngine::Dispatch<Event>(Event::OnDeepLinkNotificationClick, linkId);
    LogPushNotificationEvent(notification, EventLoggingType::Clicked);
    if (!IsPushNotification(notification)) MarkAsSeen(notification.id);
    GameEngine::Dispatch<Event>(IsPushNotification(notification) ? Event::OnPushNotificationClicked : Event::OnLocalNotificationClicked);
}

void CorvanePushNotificationsManager::LogPushNotificationEvent(const ReceivedNotification& notification, EventLoggingType type) const {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    const bool isClick = type == EventLoggingType::Clicked;
    if (const std::string campaign = GetPushCampaignId(notification); !campaign.empty()) {
        if (!analytics)
            GameEngine::LogWarning("Analytics manager is not ready, could not log push notification event [{0}].",
                                   isClick ? "Clicked" : "Received");
        else if (isClick) analytics->RecordPushNotificationClick(campaign);
        else analytics->RecordPushNotificationReceived(campaign);
        return;
    }
    const Ptr<LocalNotificationVO> row = localNotificationsIdsDictionary.Get(notification.id);
    if (notification.id == 0 || !analytics || !row) return;
    if (isClick) analytics->RecordLocalNotificationClick(ToText(notification.id), row->Id);
    else analytics->RecordLocalNotificationReceived(ToText(notification.id), row->Id);
}

bool CorvanePushNotificationsManager::IsQuiteHours(DateTime time) const {
    const QuietHours quiet;
    const int hour = time.ToLocalTime().Hour();
    return quiet.IsSameDay() ? hour >= quiet.start && hour < quiet.end : hour >= quiet.start || hour < quiet.end;
}

DateTime CorvanePushNotificationsManager::ToQuietTimeEnd(DateTime time) const {
    const QuietHours quiet;
    const DateTime local = time.ToLocalTime();
    const DateTime result = local.Date().AddDays(local.Hour() >= quiet.start && !quiet.IsSameDay() ? 1 : 0).AddHours(quiet.end);
    GameEngine::LogEntry(">> Notifications >> Padding Time Due to Quiet Hours [input:{0} local:{1} result:{2} diff:{3}]", time.ToString(),
                         local.ToString(), result.ToString(), result - local);
    return result;
}

bool CorvanePushNotificationsManager::IsPushNotificationsPopupValidDayWise() {
    const auto storage = GameEngine::LocalPlayerDataManager();
    const List<int> gaps = StringExtensions::StringToValueList<int>(GameSettings<PushNotificationsSettings>().PushNotificationPopupDays());
    const int count = storage->GetInt(PopupShowCountKey), age = CorvaneEngine::PlayerStats()->AgeInDays();
    if (!gaps.HasIndex(count) || age - storage->GetInt(LastPopupDayKey) < gaps[count]) return false;
    storage->SetInt(PopupShowCountKey, count + 1);
    storage->SetInt(LastPopupDayKey, age);
    return true;
}

void CorvanePushNotificationsManager::OpenNativeAppNotificationsSettings() {
    if (!openingSettings) openingSettings = CallAfter(OpenSettingsDelay, {this, [this] { device->OpenSettings(); }});
}

}
