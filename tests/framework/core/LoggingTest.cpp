/*
 * Checks what the logger uploads and how the frame rate tracker measures and raises alerts, all on
 * simulated time. The upload tests write log entries, let seconds pass and decode the form that a
 * local host received. The frame rate tests play frames of a chosen length and collect the alerts
 * as short texts. Both kinds depend on how much time has been stepped, because entries are
 * gathered before they are sent and averages need full windows.
 */
#include "framework/core/logging/BaseLogger.h"
#include "framework/core/performance/BaseFPSTracker.h"
#include "framework/core/performance/BasePerformanceManager.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/StaticHost.h"

namespace Com::Velquor::Pelmont {

namespace {

struct LogUploadTest : FrameworkTest {
    LogUploadTest() { GameEngine::SetGameLogger(logger); }
    // Decodes the latest request of any kind, so it must be called after the upload and not after
    // a location query.
    FormFields LastUpload() const { return Url::DecodeForm(server.requests.Last().body); }

    StaticHost server{"log.test"};
    Ptr<BaseLogger> logger = Create<BaseLogger>("http://log.test/log", Delegate<std::string()>(this, [] { return "p1"; }));
};

struct FrameRateTest : FrameworkTest {
    FrameRateTest() {
        performance->TrackFPS();
        for (const char* event : {BasePerformanceEvent::OnLowAvgFpsEvent, BasePerformanceEvent::OnHighAvgFpsEvent})
            GameEngine::AddEventListener(event, {this, &FrameRateTest::OnAlert});
    }
    // Cuts the 21 characters of "BasePerformanceEvent." and keeps the event's own name with the
    // rate, as in "OnLowAvgFpsEvent 18".
    void OnAlert(const BasePerformanceEvent& event) { alerts.Add(Format("{0} {1}", event.EventType().substr(21), event.FPS())); }
    static void Play(int seconds, int fps) {
        // Lets the given time pass in equal frames: 31 seconds at 18 frames are 558 steps of 1/18
        // second.
        for (int i = 0; i < seconds * fps; ++i) FrameLoop::Step(1.0 / fps);
    }

    Ptr<BasePerformanceManager> performance = Create<BasePerformanceManager>();
    List<std::string> alerts;
};

using testing::ElementsAre;

}

TEST_F(LogUploadTest, WarningsAndErrorsGoUpTogetherThreeSecondsAfterTheFirst) {
    SetSetting("ConfigVersion", "9.6");
    logger->SetBackendLoggingFilter({"timeout"});
    FrameLoop::Step(1.25);
    GameEngine::LogWarning("w{0}", 1);
    GameEngine::LogEntry("plain");
    // Matches the filter word despite its capitals and is left out of the upload, as is the plain
    // entry above.
    GameEngine::LogWarning("a TIMEOUT");
    // Goes up with type "Error", its stack on a new line behind the text.
    Log::Write({.kind = LogKind::Exception, .text = "boom", .stack = "in Spin"});
    ExpectError("boom");

    StepSeconds(2.9);
    EXPECT_TRUE(server.requests.IsEmpty());
    StepSeconds(10);
    ASSERT_EQ(server.requests.Count(), 1) << "a failed upload is not repeated";
    const FormFields form = LastUpload();
    EXPECT_EQ(form["logs"], "1.25: @I>w1@!@1.25: !!UNHANDLED!!>boom\nin Spin");
    EXPECT_EQ(form["types"], "Warning@!@Error");
    EXPECT_EQ(form["PID"] + " " + form["gcv"] + " " + form["city"], "p1 9.6 N/A");
}

TEST_F(LogUploadTest, EntriesWaitForTheGatewayWhoseLimitCutsThem) {
    logger->SetLoggingGateway("", false, 0);
    for (int i = 0; i < 5; ++i) GameEngine::LogWarning("w");
    // Longer than the usual three seconds, yet the entries are kept until a gateway with a higher
    // limit is set.
    StepSeconds(4);
    server.files.Set("/where", R"({"country_name": "Fiji", "city": "Suva"})");
    logger->QueryLocation("http://log.test/where");
    logger->SetLoggingGateway("http://log.test/log", false, 2);
    StepSeconds(10);
    // One request asks for the location and one uploads. The limit of 2 lets two of the five
    // warnings through.
    EXPECT_EQ(server.requests.Count(), 2);
    EXPECT_EQ(LastUpload().Get("types"), "Warning@!@Warning");
    EXPECT_EQ(LastUpload().Get("city"), "Suva");
}

TEST_F(FrameRateTest, ASteadyRateIsReadEverySeventhFrame) {
    List<int> readings;
    GameEngine::AddEventListener(BasePerformanceEvent::OnCurrentFPSUpdate,
                                 {this, [&](const Ptr<IGameEvent>& event) { readings.Add(Cast<IPerformanceEvent>(event)->FPS()); }});
    Step(20);
    // Readings come at frames 7 and 14, and the third would need frame 21.
    EXPECT_THAT(readings, ElementsAre(30, 30));
    // Fills the window of 15 seconds but not the one of 30, which therefore still shows "N/A".
    StepSeconds(15);
    EXPECT_THAT(
        performance->FPSTracker()->FormattedFPSReading(),
        ElementsAre("<color=\"#64E310\">CUR:30</color>", "<color=\"#64E310\">15s:30</color>", "<color=\"#ffffff\">30s:N/A</color>"));
    // The four rates sit on the borders: red up to 21, amber from 22 to 26, green from 27.
    for (const auto& [fps, color] : {std::pair(21, "#FF0000"), {22, "#FFB300"}, {26, "#FFB300"}, {27, "#64E310"}})
        EXPECT_STREQ(performance->FPSTracker()->GetFPSColor(fps), color);
}

TEST_F(FrameRateTest, AWatcherJudgesTheMeanOfTheLastFiveWindows) {
    performance->FPSTracker()->RegisterAvgFpsListener(Create<BaseAvgFpsListener>(20, 28, 30));
    // No average is kept for 20 seconds, so this watcher is only logged. With a limit of 99 it
    // would otherwise add alerts at any rate played here.
    performance->FPSTracker()->RegisterAvgFpsListener(Create<BaseAvgFpsListener>(99, 99, 20));
    EXPECT_TRUE(WasLogged("avg intervals for [20] seconds"));
    Play(31, 18);
    EXPECT_THAT(alerts, ElementsAre("OnLowAvgFpsEvent 18"));
    // Four windows at 30 and one at 18 average (18 + 4 * 30) / 5 = 27.6, just below 28. The next
    // 30 seconds push the slow window out and the mean rises to 30.
    Play(120, 30);
    EXPECT_EQ(alerts.Count(), 1);
    Play(30, 30);
    EXPECT_THAT(alerts.Last(), testing::StartsWith("OnHighAvgFpsEvent"));
}

TEST_F(FrameRateTest, AHurriedOrFrozenGameDrawsAsManyPicturesASecond) {
    performance->FPSTracker()->RegisterAvgFpsListener(Create<BaseAvgFpsListener>(18, 30, 15));
    // The rate must come from real frame time. Scaled by 4, the same frames would read as 7.5 a
    // second and raise a low alert, and at 0 no time would pass at all.
    for (const double pace : {4.0, 0.0}) {
        Clock::SetTimeScale(pace);
        Play(40, 30);
        EXPECT_EQ(std::lround(performance->FPSTracker()->CurrentFPS()), 30) << pace;
    }
    EXPECT_TRUE(alerts.IsEmpty());
}

TEST_F(FrameRateTest, TheStopwatchReportsItsCheckpointsOnce) {
    EXPECT_TRUE(GameTimeLogger::Start("boot"));
    // Refused because the stopwatch is already running, so "boot" remains its first checkpoint.
    EXPECT_FALSE(GameTimeLogger::Start());
    // Adds "lobby" as the last checkpoint and then uses up the list. The times vary from run to
    // run, so only their form is compared.
    EXPECT_THAT(GameTimeLogger::GetAllReports("lobby"),
                testing::MatchesRegex("-+ RESULT: [0-9:.]+ -+\n-  boot @ [0-9:.]+ \n-  lobby @ [0-9:.]+ \\[[0-9:.]+\\] \n-+ END -+"));
    EXPECT_EQ(GameTimeLogger::GetAllReports(), "");
}

}
