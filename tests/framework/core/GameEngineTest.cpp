/*
 * Runs `GameEngine` through services, pauses, reloads, orientation changes, performance switches
 * and local data, and checks what it does to the game around it. The root object, the fake
 * services and the fixture's listeners append words to one global `story`, so a single comparison
 * shows both which hooks were called and in what order. `StayAway` plays a trip to the background.
 * What follows the return is spread over later frames, so tests step on before they look for a
 * resume, a reconnection or a reload. A reload also drops the fixture's listeners, after which
 * their words no longer appear.
 */
#include "engine/core/values/DateTime.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Screen.h"
#include "framework/core/events/IGameEventsManager.h"
#include "framework/core/performance/IPerformanceManager.h"
#include "framework/core/services/IAnalyticsSession.h"
#include "framework/core/storage/BaseLocalPlayerDataManager.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {

namespace {

using Turn = GameEngine::GameOrientation;

// Global because the fixture hands over only the class name of `StoryRoot` and has no pointer to
// the object. The fixture's constructor resets both variables, or one test would leak into the
// next.
std::string story;
bool isReloadBlocked = false;

// A game with sockets, which writes down in `story` which of its hooks `GameEngine` calls.
class StoryRoot : public TestRoot {
    void DisconnectSockets() override { story += "disconnect "; }
    bool IsAutoReloadBlocked() override { return isReloadBlocked; }
    bool PrepareToReconnect() override { return true; }
    void ReconnectSockets() override { story += "reconnect "; }

    FIELDS(StoryRoot, TestRoot)
};
COMPONENT(StoryRoot)

template <int> struct NamedService : Object, virtual IGameService {
    NamedService(std::string name, GameServiceTypeEnum type) : name(std::move(name)), type(type) {}
    GameServiceTypeEnum GameServiceType() const override { return type; }
    // Leaves the name behind, so the order of destruction can be read from `story`.
    void Destroy() override { story += name + " "; }

    std::string name;
    GameServiceTypeEnum type;
};

struct GameEngineTest : FrameworkTest {
    GameEngineTest() : FrameworkTest("StoryRoot") {
        story.clear();
        isReloadBlocked = false;
        // The limit for an absence is one minute, which is why the tests stay away for 59 or 61
        // seconds.
        SetSetting("ReloadAppIfBackgroundedForMs", 60'000);
        GameEngine::AddEventListener(GameEngineEvent::OnApplicationPauseChange, {this, &GameEngineTest::OnPauseChange});
        Note(BaseGameEvent::OnOrientationChanged, "turned ");
        Note(GameEngineEvent::OnDisplayDefinitionChangeEvent, "definition ");
    }

    // One event serves both directions, and only its flag tells them apart.
    void OnPauseChange(const GameEngineEvent& event) { story += event.IsPaused ? "paused " : "resumed "; }
    // The listener keeps the bare pointer, so `word` has to outlive it, as a string literal does.
    void Note(const char* event, const char* word) {
        GameEngine::AddEventListener(event, {this, [word] { story += word; }});
    }
    // Empties the story while returning it, so the next check sees only new words.
    static std::string Story() { return std::exchange(story, {}); }
    static void StayAway(int seconds) {
        Device::SetPaused(true);
        // The game needs a frame to notice the pause before the clock jumps. The frame at the end
        // does the same for the return.
        Step();
        WallClock::Advance(TimeSpan::FromSeconds(seconds));
        Device::SetPaused(false);
        Step();
    }
    static void Alert(const char* event, int times) {
        for (int i = 0; i < times; ++i) GameEngine::DispatchEvent(event);
    }
    // Never ends by itself. It adds one for every frame it lives through, so a count that stands
    // still shows that it was stopped.
    Routine Count() {
        for (;; ++steps) co_await NextFrame{};
    }

    int steps = 0;
};

}

TEST_F(GameEngineTest, AServiceIsRegisteredOnceAndAMissingOneIsAnError) {
    using Service = NamedService<0>;
    EXPECT_FALSE(GameEngine::GetService<Service>());
    ExpectError("Failed to find IGameService [NamedService<0>]", 1);
    ExpectError("No IGameService", 1);

    GameEngine::RegisterService<Service>(Create<Service>("first", GameServiceTypeEnum::Core));
    GameEngine::RegisterService<Service>(Create<Service>("second", GameServiceTypeEnum::Core));
    ExpectError("is already registered.", 1);
    // The second registration was refused, so the first service is the one destroyed here and
    // "second" never enters the story.
    GameEngine::GameServicesManager()->UnregisterService<Service>(true);
    EXPECT_EQ(Story(), "first ");
    EXPECT_FALSE(GameEngine::HasService<Service>());
    EXPECT_EQ(KeyOfType<ITimeManager>()->FullName(), "Com.Velquor.Pelmont.ITimeManager");
}

TEST_F(GameEngineTest, TheTearDownDestroysServicesByTheirType) {
    // The number makes each `NamedService` a type of its own. Services are registered by type, so
    // four of the same type would collide.
    GameEngine::RegisterService<NamedService<0>>(Create<NamedService<0>>("lasting", GameServiceTypeEnum::Indestructible));
    GameEngine::RegisterService<NamedService<1>>(Create<NamedService<1>>("manual", GameServiceTypeEnum::Manual));
    GameEngine::RegisterService<NamedService<2>>(Create<NamedService<2>>("core", GameServiceTypeEnum::Core));
    GameEngine::RegisterService<NamedService<3>>(Create<NamedService<3>>("auxiliary", GameServiceTypeEnum::Auxiliary));
    GameEngine::DestroyEngine();
    // Auxiliary services go first, then core, then manual ones. The indestructible one gets no
    // `Destroy` call.
    EXPECT_EQ(Story(), "auxiliary core manual ");

    // With the engine gone, lookups give false or null and a coroutine is not started, so late
    // callers get an empty answer.
    EXPECT_FALSE(GameEngine::HasService<ITimeManager>());
    EXPECT_FALSE(GameEngine::GetVO<SettingVO>("any"));
    ExpectError("GameServicesManager is not set.", 1);
    EXPECT_FALSE(GameEngine::ExecuteCoroutine(Count()));
}

TEST_F(GameEngineTest, AShortPauseEndsWithTheResumeEventAndSocketsASecondLater) {
    struct Analytics : Object, IAnalyticsSession {
        void PauseSession() override { story += "sessionPaused "; }
        void ResumeSession() override { story += "sessionResumed "; }
        // Adds no word, so only pausing and resuming the session show up in the story.
        void Destroy() override {}
    };
    GameEngine::RegisterService<IAnalyticsSession>(Create<Analytics>());
    StayAway(59);
    // Sockets and the session are dealt with before listeners hear of the pause. The return has
    // had one frame so far, too few for the resume event.
    EXPECT_EQ(Story(), "disconnect sessionPaused paused ");
    Step(3);
    EXPECT_EQ(Story(), "sessionResumed resumed ");
    // At 30 frames a second the sockets wait about 30 frames after the resume: 29 are too few, two
    // more are enough.
    Step(29);
    EXPECT_EQ(Story(), "");
    Step(2);
    EXPECT_EQ(Story(), "reconnect ");
    EXPECT_EQ(Reloads(), 0);
}

TEST_F(GameEngineTest, AnAbsenceGoesOnWhenThePhoneWakesTheGameForAMoment) {
    StayAway(61);
    // This second pause comes before the first return is complete, so the absence is still counted
    // from the first pause: 61 + 2 seconds exceed the limit, where 2 alone would not.
    StayAway(2);
    EXPECT_EQ(Story(), "disconnect paused disconnect paused ");
    EXPECT_EQ(Reloads(), 0);
    Step(4);
    EXPECT_EQ(Reloads(), 1);
    // The reload has ended the old absence, so a new short one starts from zero.
    StayAway(2);
    Step(4);
    EXPECT_EQ(Reloads(), 1);
}

TEST_F(GameEngineTest, ALongPauseReloadsUnlessTheGameObjects) {
    isReloadBlocked = true;
    StayAway(61);
    Step(4);
    EXPECT_EQ(Story(), "disconnect paused resumed ");
    isReloadBlocked = false;
    StayAway(61);
    // Two seconds would be enough for a resume and a reconnection, but the reload takes the place
    // of both.
    StepSeconds(2);
    EXPECT_EQ(Story(), "disconnect paused ");
    EXPECT_EQ(Reloads(), 1);
}

TEST_F(GameEngineTest, ARequestedReloadComesWithTheNextResumeOnly) {
    GameEngine::SetIsRequestReloadOnAppResume(true);
    for (int i = 0; i < 2; ++i) {
        StayAway(1);
        Step(4);
        EXPECT_EQ(Reloads(), 1);
    }
    // Speaks for the first return only, because the reload removed the listener that writes
    // "resumed".
    EXPECT_THAT(Story(), testing::Not(testing::HasSubstr("resumed")));

    GameEngine::SetIsRequestReloadOnAppResume(true);
    // This reload uses up the pending request, so the resume below does not start the game a
    // second time.
    GameEngine::Reload();
    Step();
    StayAway(1);
    Step(4);
    EXPECT_EQ(Reloads(), 2) << "any new start is what was asked for";
}

TEST_F(GameEngineTest, AReloadEndsAllThatRunsAndKeepsThePlayTime) {
    GameEngine::ChangeOrientation(Turn::Vertical);
    StepSeconds(10);
    Device::SetFocused(false);
    StepSeconds(30);
    Device::SetFocused(true);
    StepSeconds(5);

    GameEngine::ExecuteCoroutine(Count());
    GameEngine::AddOnUpdateListener({this, [this] { ++steps; }});
    GameEngine::TimeManager()->NewTask(500, {this, [this] { ++steps; }});
    // Reloads from inside the time manager's own update, while a coroutine, a listener and another
    // task are active.
    GameEngine::TimeManager()->NewTask(0, {this, [] { GameEngine::Reload(); }});
    Step();
    // Forgets the steps made up to the reload. Whatever survived it would count again during the
    // next second.
    steps = 0;
    StepSeconds(1);

    EXPECT_EQ(Reloads(), 1);
    EXPECT_EQ(steps, 0);
    EXPECT_FALSE(Screen::IsPortrait());
    EXPECT_EQ(GameEngine::EventsManager()->NumberOfListeners(BaseGameEvent::OnOrientationChanged), 0);
    // 10 + 5 seconds before the reload and 1 after it make 16. The 30 seconds without focus do not
    // count, and 70 ms allow for about two frames.
    EXPECT_NEAR(GameEngine::PlayTimeMilliSeconds(), 16'000, 70);
    EXPECT_EQ(GameEngine::LocalPlayerDataManager()->GetVersionNumberOfSessions(), 2);
    EXPECT_EQ(GameEngine::LocalPlayerDataManager()->GetVersionNumberOfSessions("0.1"), 0);
}

TEST_F(GameEngineTest, AnUnusableDeviceIdBecomesAGuid) {
    for (const auto& [id, isUsable] : {std::pair("", false), {"NuLL", false}, {"n/a", false}, {"N/A", true}}) {
        Device::Facts().id = id;
        GameEngine::Reload();
        Step();
        // A GUID is 36 characters long, while "N/A" is kept with its 3. Case does not matter for
        // "NuLL", but it does for "n/a".
        EXPECT_EQ(GameEngine::DeviceId().size(), isUsable ? 3u : 36u) << id;
        ExpectError("falling back to GUID", !isUsable);
    }
}

TEST_F(GameEngineTest, TheLastOrientationOfAFrameCounts) {
    GameEngine::ChangeOrientation(Turn::Vertical);
    // Requests are applied with the next frame. This one leads back to the current orientation, so
    // no event is sent.
    GameEngine::ChangeOrientation(Turn::Horizontal);
    Step();
    EXPECT_EQ(Story(), "");

    for (const Turn turn : {Turn::Vertical, Turn::Horizontal}) {
        GameEngine::ChangeOrientation(turn);
        EXPECT_NE(GameEngine::CurrentOrientation(), turn);
        Step();
        EXPECT_EQ(Story(), "turned ");
        EXPECT_EQ(GameEngine::CurrentOrientation(), turn);
        EXPECT_EQ(Screen::IsPortrait(), turn == Turn::Vertical);
    }
}

TEST_F(GameEngineTest, SlowFramesSwitchToTheLightViewsAndFastOnesBack) {
    Alert(BasePerformanceEvent::OnLowAvgFpsEvent, 1);
    EXPECT_FALSE(GameEngine::IsSdPerformance());
    Alert(BasePerformanceEvent::OnLowAvgFpsEvent, 3);
    // One slow alert was not enough, but four were. The way back takes five fast ones, so after
    // four the light views are still on.
    Alert(BasePerformanceEvent::OnHighAvgFpsEvent, 4);
    EXPECT_TRUE(GameEngine::IsSdPerformance());
    Alert(BasePerformanceEvent::OnHighAvgFpsEvent, 1);
    EXPECT_FALSE(GameEngine::IsSdPerformance());
    EXPECT_EQ(Story(), "definition ");
}

TEST_F(GameEngineTest, ALowEndDeviceStaysWithTheLightViewsAfterItsThirdSwitch) {
    // Lists the device's own model. A single slow alert is then enough for each switch, and after
    // the third one fast alerts no longer lead back.
    GameEngine::CalculateIsPossiblyLowEndDevice(1, 1, {GameEngine::DeviceModel()});
    for (int switches = 1; switches <= 3; ++switches) {
        Alert(BasePerformanceEvent::OnLowAvgFpsEvent, 1);
        EXPECT_TRUE(GameEngine::IsSdPerformance());
        Alert(BasePerformanceEvent::OnHighAvgFpsEvent, 5);
        EXPECT_EQ(GameEngine::IsSdPerformance(), switches == 3);
        EXPECT_EQ(GameEngine::IsForcedSD(), switches == 3);
    }
}

TEST_F(GameEngineTest, LocalDataTellsAMissingValueFromAnEmptyOne) {
    const auto data = GameEngine::LocalPlayerDataManager();
    int value = 5;
    EXPECT_FALSE(data->GetInt("count", value));
    // A failed read overwrites the variable with 0, so only the return value tells a missing entry
    // from a stored 0.
    EXPECT_EQ(value, 0);
    // `IncInt` returns the value before the increase and treats a missing entry as 0. Two calls
    // give 0 and 1 and leave 2, which reads as true.
    EXPECT_EQ(data->IncInt("count"), 0);
    EXPECT_EQ(data->IncInt("count"), 1);
    EXPECT_TRUE(data->GetBool("count"));
    data->SetInt("count", 0);
    EXPECT_TRUE(data->GetInt("count", value));
}

TEST_F(GameEngineTest, LocalDataIsThePlayersAndWhatWasThereBeforeIsTheFirstOnes) {
    // Static, so that the lambda without captures can read it and later changes reach managers
    // that already exist.
    static std::string player;
    const auto startAs = [](const char* name) {
        player = name;
        return Create<BaseLocalPlayerDataManager>([] { return player; });
    };
    // Written without a player, as older data would be. The first player to start takes it over,
    // and "she" does not see it.
    Preferences::SetInt("count", 5);
    EXPECT_EQ(startAs("he")->GetInt("count"), 5);
    const auto hers = startAs("");
    // The name is set only after the manager was created, and the 7 still ends up under "she".
    player = "she";
    EXPECT_FALSE(hers->HasEntry("count"));
    hers->SetInt("count", 7);
    player = "he";
    EXPECT_EQ(hers->GetInt("count"), 7) << "until the restart, all in memory is about her";
    EXPECT_EQ(startAs("he")->GetInt("count"), 5);
    EXPECT_EQ(startAs("she")->GetInt("count"), 7);
}

}
