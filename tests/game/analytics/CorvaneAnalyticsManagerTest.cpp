/*
 * Drives the analytics manager against a sink that writes each call to an outside library as a
 * JSON line, then reads those lines to see what every service would have got. A test records
 * events, File() flushes the sink and reads its file back, and Calls() and Summary() pick out the
 * lines of one service. Apart from Amplitude, services join through the Append and Toggle methods,
 * so a test decides who is there when an event is recorded. The last test starts the whole game
 * instead and reads the same file.
 */
#include "engine/core/files/Files.h"
#include "engine/platform/Device.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/analytics/SkAdNetworkExtern.h"
#include "game/analytics/sinks/JsonLinesAnalyticsSink.h"
#include "game/analytics/wrappers/AdjustAnalyticsManager.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/features/deeplinks/DeepLinksContract.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/profile/FakeSocialLogin.h"
#include "tests/support/GameTest.h"

namespace {
// The updates checked below give 0 to 63, so -1 tells a test that no update has come.
int conversionValue = -1;
}

// On iOS, the system has this function. Here it keeps the value for the tests.
extern "C" void SkAdNetwork_updateConversionValue(int value) { conversionValue = value; }

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// Writes lines as its base does, but throws for the service in `broken` and reports the one in
// `missing` as absent. Both are empty at first, and an empty optional equals no service, so
// nothing fails until a test sets one.
struct FaultySink : JsonLinesAnalyticsSink {
    void Send(AnalyticsService service, const AnalyticsCall& call) override {
        // The throw comes before the base call, so a failed call leaves no line in the file.
        if (service == broken) Throw("The library is broken");
        JsonLinesAnalyticsSink::Send(service, call);
    }
    bool Has(AnalyticsService service) const override { return service != missing; }

    std::optional<AnalyticsService> broken, missing;
};

struct AnalyticsManagerTest : AnalyticsTest {
    // The active environment sits in settings that outlive the test, and one test below switches
    // it to stage. Without this step the tests after it would run on stage too.
    ~AnalyticsManagerTest() override { AppBuildSettings::Get().ActiveEnvironment = environment; }

    // Amplitude is not joined here because it gets calls without it. Facebook needs a social login
    // at the time of an event, or it gets nothing.
    void JoinAll() {
        FakeSocialLogin::Register();
        analytics->AppendAdjustManager();
        analytics->ToggleRudderManager(true);
        analytics->AppendFacebook();
    }
    std::string File() {
        // The sink may hold lines back for about a second, so without the flush a test could miss
        // its own events.
        sink->Flush();
        return Files::Read(JsonLinesAnalyticsSink::DefaultPath()).value_or("");
    }
    // Without `call`, returns the calls of every kind.
    List<JsonValue> Calls(std::string_view service, std::string_view call = {}) {
        // The piece after the last line break is empty and would not parse as JSON, so empty
        // pieces are dropped.
        return Text::Split(File(), '\n', Text::Empties::Drop).Select(JsonValue::Parse).Where([&](const JsonValue& line) {
            return line["service"].AsText() == service && (call.empty() || line["call"].AsText() == call);
        });
    }
    List<std::string> Summary(std::string_view service) {
        // Set-up calls have no event name and give their kind instead, so one list shows both in
        // order, such as "init", "identify", "a".
        return Calls(service).Select([](const JsonValue& line) { return line[line.Contains("event") ? "event" : "call"].AsText(); });
    }

    const std::string environment = EnvironmentConfig::ActiveEnvironment();
    // Must stay above `analytics`, whose initializer uses it: members are initialized in the order
    // of their declaration.
    Ptr<FaultySink> sink = Create<FaultySink>();
    Ptr<CorvaneAnalyticsManager> analytics = CorvaneAnalyticsManager::CreateAndRegister(sink);
};

// Events recorded before Rudder is switched on are held, then sent after init and identify in the
// order of recording. The early purchase is not among them.
TEST_F(AnalyticsManagerTest, HeldEventsArriveOnceAndInOrder) {
    for (const char* name : {"a", "b"}) analytics->RecordOpenEvent(name);
    analytics->RecordHelpButtonClick();
    analytics->RecordPurchase("early", 1, 1, "USD", {}, "t");
    EXPECT_TRUE(Calls("Rudder").IsEmpty());

    analytics->ToggleRudderManager(true);
    analytics->RecordOpenTournaments({});
    // Switching on again repeats init and identify, but must not send the held events a second
    // time.
    analytics->ToggleRudderManager(true);
    EXPECT_THAT(Summary("Rudder"),
                ElementsAre("init", "identify", "a", "b", "help_button_click_event", "open_tournaments", "init", "identify"));
    const JsonValue last = Calls("Rudder", "track").Last();
    EXPECT_EQ(last["properties"].ToText(), R"({"category":"open_tournaments","tournament_type":"N/A","game_fps":0})");
    EXPECT_EQ(last["userProperties"]["invited_guest"], false);
    // The four are a, b, help_button_click_event and open_tournaments. The purchase does not count
    // here, as it goes out as logRevenue.
    EXPECT_EQ(Calls("Amplitude", "logEvent").Count(), 4);
}

// Switching Rudder off is final for the manager: neither a later switch-on nor Init brings it
// back, and the event held before is not sent either. Amplitude still gets both events.
TEST_F(AnalyticsManagerTest, ADisabledPipelineNeverGetsAnything) {
    analytics->RecordWelcomeFUE();
    analytics->ToggleRudderManager(false);
    analytics->ToggleRudderManager(true);
    analytics->Init();
    analytics->RecordWelcomeFUE();
    EXPECT_TRUE(Calls("Rudder").IsEmpty());
    EXPECT_TRUE(WasLogged("Unable to find Rudder Manager"));
    EXPECT_EQ(Calls("Amplitude", "logEvent").Count(), 2);
}

TEST_F(AnalyticsManagerTest, CommonDataDescribeThePlayerAndTheDevice) {
    auto reply = FromJson<FetchPlayerServiceResponse>(R"({"ABTests": [{"TestTag": "a", "Variant": "x"}, {"TestTag": "b", "Variant": "y"}],
        "VIPStatusTO": {"VIPTierVO": {"Level": 2}, "CurrentVIPPoint": 40}})");
    reply->PlayerTO = Player()->PlayerStatsTO();
    // 36 hours are a day and a half, and vip_days_left is expected to be 1, so a part of a day is
    // cut off. The spare half day also keeps the result steady while the test runs.
    reply->VIPStatusTO->EndTime = ServerTime::UtcNow().AddHours(36).UnixMilliseconds();
    Player()->OnDataReceived(*reply);
    ScriptedClans::Register();
    // The "Slots" at the end of each name is cut off, which gives favorite_games='Raid,Ziggurat'.
    GameEngine::LocalPlayerDataManager()->SetString("GLV_Favorite_Tiles", "RaidSlots,ZigguratSlots");
    // These fields do not come from the player's data, so they end the text both with a player and
    // without one.
    const std::string device = "last_seen='2026-01-15' current_module_name='N/A' game_name='N/A' versionSessionCount=1 "
                               "internetReachability='ViaLocalAreaNetwork' idfa='N/A' graphicsQuality='HD' isLowEndDevice=False";
    EXPECT_EQ(
        Typed(analytics->EventsCommonData()),
        "user_id='p1' email='ada@example.test' level=5 coin_balance=5000L gem_balance=7L lifetime_gem_balance=7L total_payments=1000L "
        "player_total_battles=0L player_total_shields=0L abtest_tags='a,b' abtest_values='x,y' start_date='2026-01-12' fb_profile='0' "
        "apple_profile='0' vip_level=2L vip_days_left=1L current_vip_points=40L clan_id='c' clan_name='Owls' invited_guest=False "
        "total_cache_size=0L favorite_games='Raid,Ziggurat' " +
            device);

    // Without player data, some fields fall back to 'N/A' or -1, while others, such as email and
    // clan_id, are left out altogether.
    Player()->ClearData();
    EXPECT_EQ(Typed(analytics->EventsCommonData()), "user_id='N/A' level=-1 coin_balance=-1 gem_balance=-1 total_payments=-1 "
                                                    "player_total_shields=-1 abtest_tags='N/A' abtest_values='N/A' " +
                                                        device);
}

TEST_F(AnalyticsManagerTest, TheGatewayGetsTheAdvertisingIdOnceItIsKnown) {
    EXPECT_EQ(IGatewayAnalytics::AdvertisingId(), std::nullopt);
    analytics->OnAdvertisingIdResult("ad-1", true, "");
    // A later refusal must not wipe out the id that is already known.
    analytics->OnAdvertisingIdResult("", false, "denied");
    EXPECT_EQ(IGatewayAnalytics::AdvertisingId(), "ad-1");
}

TEST_F(AnalyticsManagerTest, ListedEventsCarryOnlyTheEssentialProperties) {
    analytics->LogServiceErrorEvent(1, "r", 200);
    analytics->RecordOpenEvent("b");
    // This list replaces the one in force before. The service error event was cut down to the
    // essentials until now and gets everything from here on, while b goes the other way. That
    // gives true, false, false, true. The spaces around the & do not count.
    SetSetting("AmplitudeEssentialDataOnlyEvents", "a & b");
    analytics->LogServiceErrorEvent(1, "r", 200);
    analytics->RecordOpenEvent("b");
    const auto isEssential = [](const JsonValue& call) {
        return call["userProperties"].ToText() == R"({"user_id":"p1","last_seen":"2026-01-15"})";
    };
    EXPECT_THAT(Calls("Amplitude", "setUserProperties").Select(isEssential), ElementsAre(true, false, false, true));
    // The user id is set once, not again with each of the four events.
    EXPECT_EQ(Calls("Amplitude", "setUserId").Count(), 1);
}

TEST_F(AnalyticsManagerTest, APurchaseReachesEveryServiceInItsOwnForm) {
    SetSetting("AllowFacebookPurchaseLogging", true);
    ScriptedClans::Register();
    JoinAll();
    // Other tests may have left a value here, and the check after the free purchase needs to see
    // that none was set.
    conversionValue = -1;
    // A price of 0 is no revenue: it leaves the conversion value alone and writes no line for any
    // service.
    analytics->RecordPurchase("free", 0, 5, "USD", "store", "t0");
    EXPECT_EQ(conversionValue, -1);
    analytics->RecordPurchase("pile", 19.99, 5000, "USD", {}, "t1");

    EXPECT_EQ(conversionValue, 10);
    EXPECT_THAT(File(), Not(HasSubstr("free")));
    // The player had paid 1000 cents before, and 19.99 adds 1999, so the total already includes
    // this purchase.
    EXPECT_EQ(Calls("Amplitude", "setUserProperties").Last()["userProperties"]["total_payments"], 2999);
    EXPECT_EQ(Calls("Amplitude", "logRevenue").Last()["properties"]["clan_revenue_share_eligible"], true);
    EXPECT_THAT(Calls("Rudder").Last().ToText(),
                HasSubstr(R"({"category":"revenue","productId":"pile","price":19.99,"quantity":1,"user_id")"));
    const std::string attributed = Calls("Adjust").Last().ToText();
    EXPECT_THAT(attributed, HasSubstr(R"("revenue":19.99,"currency":"USD","transactionId":"t1")"));
    // Adjust takes its parameters as text: 5000 becomes "5000", true becomes "True", and the empty
    // store becomes "N/A".
    EXPECT_THAT(attributed, HasSubstr(R"("product_id":"pile","store":"N/A","coin_purchased":"5000","price":"19.99","quantity":"1",)"
                                      R"("currency":"USD","clan_revenue_share_eligible":"True")"));
    EXPECT_THAT(Calls("Facebook", "logPurchase").Last().ToText(), testing::AllOf(HasSubstr("pile"), Not(HasSubstr("email"))));
    // The whole file is searched, set-up calls included, so a key handed over at init would be
    // found as well.
    for (const std::string& secret : {ToText(Player()->PlayerSecret()), EnvironmentConfig::AmplitudeKey(),
                                      EnvironmentConfig::RudderSDKKey(), EnvironmentConfig::AdjustSdkToken()})
        EXPECT_THAT(File(), Not(HasSubstr(secret)));
}

// Cents are divided by 100 with the rest dropped, then held between 0 and 63, the range of a
// six-bit value. So 4999 gives 49, 12999 would be 129 and becomes 63, and -500 becomes 0.
TEST_F(AnalyticsManagerTest, TheConversionValueIsWholeUnitsUpTo63) {
    for (const auto& [cents, value] : {std::pair{4999, 49}, {6300, 63}, {12999, 63}, {-500, 0}}) {
        SkAdNetworkExtern::UpdateConversionValueWithCents(cents);
        EXPECT_EQ(conversionValue, value);
    }
}

TEST_F(AnalyticsManagerTest, AttributionGetsOnlyTheDailyRewardAndAllOfItAsText) {
    // Neither this event, recorded before Adjust is there, nor the level-up after it may show up
    // in the summary.
    analytics->RecordGiftboxClaim(1);
    analytics->AppendAdjustManager();
    analytics->RecordeLevelUpEvent(2, {}, 0, {}, 0);
    analytics->RecordDailyRewardClaim("d", 50, 0, 1, 0, 9);
    EXPECT_THAT(Summary("Adjust"), ElementsAre("start", "trackEvent"));
    EXPECT_EQ(Calls("Adjust").First()["logLevel"], "suppress");
    const JsonValue parameters = Calls("Adjust").Last()["properties"];
    EXPECT_EQ(parameters["vip_level"], "9") << "the event's own value wins over the player's";
    // The balance is a number in the common data and arrives here as text, like the event's own
    // values.
    EXPECT_EQ(parameters["coin_balance"], "5000");
}

TEST_F(AnalyticsManagerTest, AttributionStaysOffWithoutAToken) {
    // Stage has no Adjust token. Appending then logs a single error and leaves the service out,
    // and later events pass it by without another one.
    AppBuildSettings::Get().ActiveEnvironment = EnvironmentConfig::ENV_STAGE;
    analytics->AppendAdjustManager();
    analytics->RecordGiftboxClaim(1);
    ExpectError("Failed to obtain Adjust SDK token.", 1);
    EXPECT_TRUE(Calls("Adjust").IsEmpty());
}

TEST_F(AnalyticsManagerTest, ADeferredLinkReachesItsListener) {
    struct Listener : Object, IDeepLinks {
        void onDeeplink(const std::string& url) override { links.Add(url); }
        std::string TakeInvitationalId() override { return {}; }
        std::string TakeLoginSourceId() override { return {}; }
        void Destroy() override {}
        List<std::string> links;
    };
    const auto listener = Create<Listener>();
    GameEngine::RegisterService<IDeepLinks>(listener);
    analytics->AppendAdjustManager();
    // Plays the part of the attribution library, which reports a link through this callback. The
    // link has to come out at whatever object is registered as IDeepLinks.
    sink->onDeferredDeeplink("https://links.test/gift");
    EXPECT_THAT(listener->links, ElementsAre("https://links.test/gift"));
}

TEST_F(AnalyticsManagerTest, TheSocialNetworkGetsOnlyAllowedEventsAndNothingPersonal) {
    SetSetting("AllowedFacebookEvents", " apple_login & email_subscription");
    analytics->AppendFacebook();
    // Appending twice must not send events twice: the summary below holds each name once.
    analytics->AppendFacebook();
    // Of the three Apple logins up to the change of address, only the third may arrive: here no
    // social login is registered, and the next one comes while it is not initialized.
    analytics->RecordAppleLogin({}, {}, {});
    const auto network = FakeSocialLogin::Register();
    network->isInitialized = false;
    analytics->RecordAppleLogin({}, {}, {});
    network->isInitialized = true;
    analytics->RecordAppleLogin("Ada", "Byron", "ada@example.test");
    analytics->RecordEmailSubscription("change_email", "ada@example.test", "ada2@example.test");
    // Not in the allowed list, so it is dropped. The purchase after it is dropped too, as this
    // test does not switch on AllowFacebookPurchaseLogging.
    analytics->RecordeLevelUpEvent(2, {}, 0, {}, 0);
    analytics->RecordPurchase("pile", 1, 1, "USD", {}, "t");
    sink->missing = AnalyticsService::Facebook;
    analytics->RecordAppleLogin({}, {}, {});

    EXPECT_THAT(Summary("Facebook"), ElementsAre("apple_login", "email_subscription"));
    for (const JsonValue& call : Calls("Facebook")) EXPECT_THAT(call.ToText(), Not(testing::ContainsRegex("Ada|Byron|@")));
}

TEST_F(AnalyticsManagerTest, AFailingServiceCostsOnlyItsOwnCopyOfTheEvent) {
    JoinAll();
    // Rudder's properties bring a category of their own, so this one makes the Rudder copy fail,
    // while Amplitude takes the event.
    analytics->RecordCustomEvent("clash", Create<AnalyticsData>(AnalyticsData{{"category", "mine"}}));
    ExpectError("RudderAnalyticsManager: Track: Error: ", 1);
    sink->broken = AnalyticsService::Amplitude;
    analytics->RecordWelcomeFUE();
    ExpectError("The library is broken", 1);

    // The welcome event threw in Amplitude and left no line, so "clash" is still the last one
    // there. Rudder got the welcome event all the same.
    EXPECT_EQ(Summary("Amplitude").Last(), "clash");
    EXPECT_THAT(Summary("Rudder"), ElementsAre("init", "identify", "close_welcome_popup"));
}

TEST_F(AnalyticsManagerTest, LinesReachTheFileWithinASecondOrAtAPauseAndItStaysSmall) {
    const std::string path = JsonLinesAnalyticsSink::DefaultPath();
    analytics->RecordOpenEvent("first");
    // No flush is asked for here; just over a second of frames must be enough to bring the line to
    // the file.
    StepSeconds(1.1);
    EXPECT_THAT(*Files::Read(path), HasSubstr("first"));

    // Line breaks bring the file to its limit, so the next write has to start it anew: "first"
    // goes and "second" stays.
    Files::Append(path, std::string(JsonLinesAnalyticsSink::MaxFileSize, '\n'));
    analytics->RecordOpenEvent("second");
    // A pause must write at once, within a single frame, as the system may end a paused app
    // without notice.
    Device::SetPaused(true);
    Step();
    EXPECT_THAT(*Files::Read(path), testing::AllOf(HasSubstr("second"), Not(HasSubstr("first"))));

    const Files::SimulatedFullDisk full;
    analytics->RecordOpenEvent("third");
    // A failed write must end in a log entry and not in an exception.
    analytics->PauseSession();
    EXPECT_TRUE(WasLogged("Could not append"));
}

using AnalyticsStartUpTest = UnstartedGameTest;

TEST_F(AnalyticsStartUpTest, TheGameReportsItsStartToThePipelineThatItEnablesAfterwards) {
    // Set before Start, since the game reads it while it starts.
    SetSetting("EnableRudderSDK", true);
    Start();
    StepSeconds(1.1);
    const auto lines = Text::Split(Files::Read(JsonLinesAnalyticsSink::DefaultPath()).value_or(""), '\n');
    const auto count = [&](std::string_view part) {
        return lines.Count([&](const std::string& line) { return Text::Contains(line, part); });
    };
    EXPECT_EQ(count(R"("service":"Adjust","call":"start")"), 1);
    EXPECT_EQ(count(R"("call":"logEvent","event":"game_init_time")"), 1);
    // The game records this event before it switches Rudder on, so the line shows that the held
    // event was delivered, and just once.
    EXPECT_EQ(count(R"("call":"track","event":"game_init_time")"), 1);
    EXPECT_EQ(count(Format(R"("call":"identify","userId":"{0}")", Stats()->PlayerId())), 1);
    EXPECT_EQ(count(ToText(Stats()->PlayerSecret())), 0);
}

}
}
