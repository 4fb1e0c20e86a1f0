#include "engine/core/files/Files.h"
#include "engine/platform/Device.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/notifications/StandInNotifications.h"
#include "game/features/pushnotifications/CorvanePushNotificationsManager.h"
#include "game/features/pushnotifications/PushNotificationsContract.h"
#include "tests/game/features/RewardsTest.h"

#include <filesystem>

namespace Com::Velquor::Corvane {
namespace {

struct PushNotificationsTest : RewardsTest {
    PushNotificationsTest() { SetSetting("EnableLocalNotifications", true); }

    static Ref<CorvanePushNotificationsManager> Push() { return GameEngine::GetService<CorvanePushNotificationsManager>(); }
    static Ptr<ILocalPlayerDataManager> Storage() { return GameEngine::LocalPlayerDataManager(); }
    static std::string ScheduledIds() { return Storage()->GetString(DevicePushNotificationsManager::SCHEDULED_IDS_KEY); }
    static void Pass(double hours) { WallClock::Advance(TimeSpan::FromHours(hours)), StepSeconds(2); }
};

TEST_F(PushNotificationsTest, ATappedPushShowsItsRewardAndTheCoinsFly) {
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Play("wait 1s \n backend notify gift");
    Press("openButton");
    Press("confirmationButton");
    EXPECT_TRUE(AreCoinsFlying());
    StepSeconds(5);
    EXPECT_EQ(ShownCoins(), 1'250'000);
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("push_notification_received push_campaign_id='gift'\n"
                                                      "push_notification_click push_campaign_id='gift'"));
    EXPECT_TRUE(IsInSync());

    backend.ForgetRequests();
    Play("backend notify news");
    Press("openButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(backend.CountRequests("verifyLinks"), 0);
}

TEST_F(PushNotificationsTest, RemindersFollowTheTokenWhichIsKeptNowhereOnTheDevice) {
    const std::string token = JsonValue::Parse(backend.Command("dump"))["PushRegistration"]["Token"].AsText();
    ASSERT_FALSE(token.empty());
    EXPECT_FALSE(WasLogged(token));
    EXPECT_EQ(ScheduledIds(), "1&2&3");

    // Reminder 3 is the welcome, which comes only once. He taps it, so the game knows that it has come, and must not schedule it again.
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Pass(20.5);
    Play("expect message Every level brings coins, and many open a higher bet.");
    Press("openButton");
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("local_notification_click notification_id='3' push_campaign_id='Welcome'"));
    GameEngine::DispatchEvent("GiftBoxEvent.GiftBoxOpened");
    Restart();
    EXPECT_EQ(ScheduledIds(), "5&1&2");
    for (const auto& file : std::filesystem::directory_iterator(DataFolder()))
        EXPECT_FALSE(file.is_regular_file() && Text::Contains(Files::Read(file.path().string()).value(), token)) << file;

    SetSetting("EnableLocalNotifications", false);
    backend.Command("fail 1 registerPushNotificationToken");
    Restart();
    ExpectError("RegisterPushNotificationTokenService failed.", 1);
    ForgetErrors();
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(ScheduledIds(), "5&1&2");
    Restart();
    EXPECT_EQ(ScheduledIds(), "");
}

TEST_F(PushNotificationsTest, WhoHasJustComeBackByALinkIsNotCalledBack) {
    PutAwayFor(TimeSpan::FromHours(23));
    Device::OpenLink("corvane-vq://reward/web-welcome");
    Press("confirmationButton");
    Pass(2);
    EXPECT_FALSE(IsShown("openButton"));
    Pass(22);
    Play("expect message Come back, spin the wheel and keep your streak going!");
}

TEST_F(PushNotificationsTest, AClansReminderComesAndGoesWithTheClan) {
    for (const auto& [change, ids] : {std::pair("clan join", "1&2&3&4"), {"clan kick", "1&2&3"}}) {
        Play(Format("backend {0} \n fetch \n wait 1s", change));
        EXPECT_EQ(ScheduledIds(), ids) << change;
    }
}

TEST_F(PushNotificationsTest, ARowIsScheduledMovedOrDropped) {
    const auto device = Create<StandInNotifications>();
    const auto manager = Create<CorvanePushNotificationsManager>(device);
    const auto scheduler = Create<LocalNotificationScheduler>(*manager);
    const DateTime now = ServerTime::Today().AddDays(1).AddHours(10);
    WallClock::Advance(now - ServerTime::Now());
    const auto at = [&](int hours) { return now.AddHours(hours).ToUniversalTime().UnixMilliseconds() / 1000; };
    const auto cooldown = [](const char* behavior) { return Format(R"("CooldownInSeconds": 86400, "CooldownBehavior": "{0}")", behavior); };

    // Before each case, its notification is already due in 99 hours. The case may leave it untouched, cancel it, or move it.
    constexpr int Cancelled = -1, Untouched = 99;
    const struct {
        std::string row;
        int dueInHours;
        std::optional<int> lastShownInHours;
    } cases[] = {{R"("TargetGroup": "newuser")", 1},
                 {Format(R"("DisplayTimestamp": {0})", at(168)), 168},
                 {Format(R"("DisplayTimestamp": {0})", at(-5)), 1},
                 {Format(R"("EndTimestamp": {0})", at(1)), Untouched},
                 {Format(R"("EndTimestamp": {0}, "AutoStart": false)", at(-1)), Cancelled},
                 {R"("Active": false)", Cancelled},
                 {R"("AutoStart": false)", Untouched},
                 {R"("TargetGroup": "")", Cancelled},
                 {R"("TargetGroup": "VIP5OrHigher")", Cancelled},
                 {R"("TargetGroup": "InvitedUsers")", Cancelled},
                 {R"("TargetGroup": "ClubMember")", Cancelled},
                 {R"("MinDelayInSeconds": 43200)", Cancelled},
                 {R"("MinDelayInSeconds": 43200, "QuietHoursBehavior": "DisplayAfter")", 22},
                 {R"("MinDelayInSeconds": 57600, "QuietHoursBehavior": "DisplayAfter")", 22},
                 {R"("MinDelayInSeconds": 43200, "QuietHoursBehavior": "ForceDisplay")", 12},
                 {R"("MinDelayInSeconds": 79200)", 22},
                 {cooldown("NeverDisplay"), Cancelled, -14},
                 {cooldown("DisplayAfter"), 10, -14},
                 {cooldown("ForceDisplay"), 1, -14},
                 {cooldown("DisplayAfter"), Cancelled, -11},
                 {cooldown("NeverDisplay"), 1, -23},
                 {cooldown("NeverDisplay"), 1}};
    for (const auto& each : cases) {
        manager->CancelAllNotifications();
        manager->ScheduleNotification(now.AddHours(Untouched), {.id = 7});
        if (each.lastShownInHours)
            Storage()->SetString("DevicePushNotificationsManager.Last_Seen_7", now.AddHours(*each.lastShownInHours).ToString());
        JsonValue row = JsonValue::Parse(R"({"Active": true, "AutoStart": true, "NotificationId": 7, "Title": "Okay", "Content": "Okay",
                                             "MinDelayInSeconds": 3600, "TargetGroup": "Everyone"})");
        row.Merge(JsonValue::Parse("{" + each.row + "}"));
        scheduler->Schedule(*FromJsonValue<LocalNotificationVO>(row), now, true);
        const auto* due = device->AllScheduled().Find(7);
        EXPECT_EQ(due ? (due->time - now).TotalHours() : Cancelled, each.dueInHours) << each.row;
    }

    for (const auto& [start, end, hour, isQuiet] : {std::tuple{1, 6, 0, false}, {1, 6, 1, true}, {8, 22, 22, false}, {9, 9, 3, true}}) {
        SetSetting("LocalNotifcationQuiteHoursStart", start), SetSetting("LocalNotifcationQuiteHoursEnd", end);
        EXPECT_EQ(manager->IsQuiteHours(now.Date().AddHours(hour)), isQuiet) << start << " to " << end << " at " << hour;
    }
}

TEST_F(PushNotificationsTest, APlayerWhoHasSwitchedThemOffIsAskedOnHisReturnAtGrowingDistances) {
    SetSetting("PushNotificationPopupDays", "0&3&7");
    Play("wait 1s \n backend notify news");
    Press("systemSettingsButton");
    Press("secondaryButton");
    Play("backend notify news \n wait 1s");
    EXPECT_FALSE(IsShown("openButton"));

    Play("enter ScorchPepper \n leave \n wait lobby");
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Press("proceedButton");
    Push()->OpenNativeAppNotificationsSettings();
    Press("primaryButton");
    EXPECT_TRUE(Push()->IsPushNotificationEnabled());
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("popup_id='enable_push_notification'"));
    EXPECT_TRUE(IsUsable());

    for (const auto& [days, isDue] : {std::pair{2, false}, {2, true}, {6, false}, {1, true}, {100, false}}) {
        WallClock::Advance(TimeSpan::FromDays(days));
        EXPECT_EQ(Push()->IsPushNotificationsPopupValidDayWise(), isDue) << "day " << Stats()->AgeInDays();
    }
}

}
}
