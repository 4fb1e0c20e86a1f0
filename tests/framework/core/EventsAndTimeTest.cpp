/*
 * Registers small listeners that add marks to one shared text, drives dispatches or frames, and
 * compares the text with the expected order of calls. The event bus is driven by dispatching event
 * names, the time manager by `Step`, whose frames cost a running task 33 ms each at normal speed.
 * Reading the text with `Heard` also empties it, so a check covers only the calls since the
 * previous one. The server time test has no listeners: it sets the wall clock and the backend's
 * time and compares the dates that come out.
 */
#include "framework/core/events/IGameEventsManager.h"
#include "framework/core/time/ServerTime.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {

namespace {

// Notes its letter in a shared text whenever it is called.
struct Ear : Object {
    Ear(std::string& heard, char letter) : heard(heard), letter(letter) {}
    void Hear() {
        heard += letter;
        // Runs after the letter is noted, so a test can change the lists of listeners in the
        // middle of a dispatch or frame.
        then();
    }
    void OnCount(const BaseCountEvent& event) { heard += event.ItemId(); }
    // The pointer lets this method be called for an event of another class, with null, whereas
    // `OnCount` takes a reference and is passed over.
    void OnMaybeCount(const Ptr<ICountEvent>& event) { heard += event ? "+" : "-"; }
    // Builds a new delegate on every call. Removal still finds the old one, because delegates for
    // the same object and method count as equal.
    template <class D = GameEventListener> D Listener() { return {this, &Ear::Hear}; }
    TimeManagerListener Frame() { return Listener<TimeManagerListener>(); }
    TimedTaskListener Done() { return Listener<TimedTaskListener>(); }

    std::string& heard;
    char letter;
    Delegate<void()> then;
};

struct EarsTest : FrameworkTest {
    std::string Heard() { return std::exchange(heard, {}); }

    std::string heard;
    // The ears keep a reference to `heard`, which is declared before them and so outlives them.
    Ear a{heard, 'a'}, b{heard, 'b'}, c{heard, 'c'};
    Ref<ITimeManager> time = GameEngine::TimeManager();
};
using EventBusTest = EarsTest;
using TimeManagerTest = EarsTest;
using ServerTimeTest = FrameworkTest;

}

TEST_F(EventBusTest, CallsHighListenersFirstAndEachListenerOnce) {
    GameEngine::AddEventListener("spin", a.Listener(), Priority::High);
    GameEngine::AddEventListener("spin", c.Listener());
    // Among high listeners the later one goes in front, hence `b` before `a`. Registering `c`
    // again below neither moves it up nor calls it twice.
    GameEngine::AddEventListener("spin", b.Listener(), Priority::High);
    GameEngine::AddEventListener("spin", c.Listener(), Priority::High);
    GameEngine::DispatchEvent("spin");
    GameEngine::DispatchEvent("nobody listens");
    EXPECT_EQ(Heard(), "bac");
}

TEST_F(EventBusTest, ADispatchReachesThoseWhoListenedWhenItBegan) {
    a.then = {this, [this] {
                  GameEngine::RemoveEventListener("spin", b.Listener());
                  GameEngine::AddEventListener("spin", c.Listener());
                  // So many new events make the bus move its lists of listeners in memory.
                  for (int i = 0; i < 100; ++i) GameEngine::AddEventListener(ToText(i), c.Listener());
              }};
    GameEngine::AddEventListener("spin", a.Listener());
    GameEngine::AddEventListener("spin", b.Listener());
    // `b` is removed and `c` added while `a` runs, yet this dispatch still calls `b` and not `c`.
    // The change shows in the next one.
    GameEngine::DispatchEvent("spin");
    EXPECT_EQ(Heard(), "ab");
    GameEngine::DispatchEvent("spin");
    EXPECT_EQ(Heard(), "ac");
}

TEST_F(EventBusTest, AListenerTakesItsOwnClassAndFailsAlone) {
    auto gone = Create<Ear>(heard, 'x');
    GameEngine::AddEventListener("won", gone->Listener());
    GameEngine::AddEventListener("won", {&a, &Ear::OnCount});
    GameEngine::AddEventListener("won", {&a, &Ear::OnMaybeCount});
    // The listener stays registered without its object. Calling it leaves an error instead of an
    // "x", and the listeners behind it still run.
    gone = nullptr;

    GameEngine::Dispatch<BaseCountEvent>("won", "Coins", 5);
    EXPECT_EQ(Heard(), "Coins+");
    GameEngine::DispatchEvent("won");
    EXPECT_EQ(Heard(), "-");
    ExpectError("", 1);
}

TEST_F(EventBusTest, TheReportNamesOnlyEventsWithListeners) {
    const auto bus = GameEngine::EventsManager();
    bus->AddEventListener("Reel.OnStop", a.Listener());
    EXPECT_THAT(bus->ServiceReport(), testing::ContainsRegex("\nReel.OnStop\n\t.*Ear.Ear"));
    bus->RemoveEventListener("Reel.OnStop", a.Listener());
    EXPECT_EQ(bus->NumberOfListeners("Reel.OnStop"), 0);
    EXPECT_THAT(bus->ServiceReport(), testing::Not(testing::HasSubstr("Reel.OnStop")));
}

TEST_F(TimeManagerTest, ListenersRunByPriorityThenTasksThenLateListeners) {
    Ear late(heard, 'L');
    GameEngine::AddOnLateUpdateListener(late.Frame());
    time->NewTask(0, c.Done());
    GameEngine::AddOnUpdateListener(a.Frame());
    GameEngine::AddOnUpdateListener(b.Frame(), TimeManagerListenersPriority::HIGH);
    GameEngine::AddOnUpdateListener(a.Frame(), TimeManagerListenersPriority::HIGH);
    // The first frame gives "bacL": update listeners, the task of 0 ms, then the late listener.
    // The task is then used up, so the second gives "baL".
    Step(2);
    EXPECT_EQ(Heard(), "bacLbaL");
}

TEST_F(TimeManagerTest, TheListenerBehindOneThatRemovesItselfMissesTheFrame) {
    a.then = {this, [this] {
                  GameEngine::RemoveOnUpdateListener(a.Frame());
                  GameEngine::AddOnUpdateListener(c.Frame());
              }};
    GameEngine::AddOnUpdateListener(a.Frame());
    GameEngine::AddOnUpdateListener(b.Frame());
    // Unlike a dispatch, a frame walks the live list. When `a` leaves, `b` moves into its place
    // and is skipped, while the new `c` still runs: "ac", then "bc".
    Step(2);
    EXPECT_EQ(Heard(), "acbc");
}

TEST_F(TimeManagerTest, ATaskLosesWholeMillisecondsAndFiresOnce) {
    const auto first = time->NewTask(100, a.Done()), second = time->NewTask(100, b.Done());
    EXPECT_EQ(second->TaskId(), first->TaskId() + 1);
    // A frame of 33.3 ms counts as 33, so three frames leave 100 - 99 = 1 ms and the fourth fires
    // the task.
    Step(3);
    EXPECT_EQ(first->RemainingTimeMS(), 1);
    Step();
    EXPECT_EQ(Heard(), "a");
    EXPECT_EQ(first->RemainingTimeMS(), 0);
    Step(10);
    EXPECT_EQ(Heard(), "b");
}

TEST_F(TimeManagerTest, ATaskCanBeRemovedAndStartedAgainByItsListener) {
    Ptr<ITimedTask> task = time->NewTask(50, a.Done());
    a.then = {this, [&] {
                  time->RemoveTask(task);
                  task = time->NewTask(50, a.Done());
              }};
    // 50 ms last two frames (50, 17, done), so the restarted task fires in frames 2, 4 and 6.
    // Removing the last one keeps the next six frames silent.
    Step(6);
    time->RemoveTask(task);
    Step(6);
    EXPECT_EQ(Heard(), "aaa");
}

TEST_F(TimeManagerTest, PausesAndTheTimeScaleHoldTasksBack) {
    const auto task = time->NewTask(1000, a.Done());
    GameEngine::AddOnUpdateListener(b.Frame());
    // Pausing the tasks leaves update listeners running, while `Pause` below stops both.
    time->PauseTasks();
    Step();
    EXPECT_EQ(Heard(), "b");
    time->ResumeTasks();
    time->Pause();
    Step();
    EXPECT_EQ(Heard(), "");
    time->Resume();
    time->SetTimeScale(0.5f);
    // Half of 33.3 ms is cut to 16, and 1000 - 16 = 984 proves that the two paused frames cost the
    // task nothing.
    Step();
    EXPECT_EQ(task->RemainingTimeMS(), 984);
}

TEST_F(ServerTimeTest, FollowsTheBackendOnlyWhileTheSettingAllowsIt) {
    WallClock::Set(DateTime(2026, 3, 2, 0, 30, 0));
    const DateTime server(2026, 3, 1, 23, 30, 0);
    SetSetting("AllowServerTimeOffset", true);
    ServerTime::RefreshServerOffset(server.UnixMilliseconds());
    // A time of 0 is ignored and the offset of minus one hour stays. It also moves the date back
    // across midnight, to March 1.
    ServerTime::RefreshServerOffset(0);
    EXPECT_EQ(ServerTime::UtcNow(), server);
    EXPECT_EQ(ServerTime::UtcToday(), DateTime(2026, 3, 1));

    SetSetting("AllowServerTimeOffset", false);
    ServerTime::RefreshServerOffset(server.UnixMilliseconds());
    EXPECT_EQ(ServerTime::UtcNow(), DateTime::UtcNow());
}

}
