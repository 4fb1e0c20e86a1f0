#include "framework/ui/timers/CountdownTimers.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/time/ServerTime.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

class CountdownTimersTest : public GameTest {
protected:
    void Make(std::string_view templateText) { timer = Instantiate(templateText)->Get<BaseCountdownTimer>(); }
    Ref<SceneObject> Part(std::string_view name) const { return timer->OwnerSceneObject().Find(name); }
    std::string TextOf(std::string_view name) const { return Part(name)->Get<Label>()->Text(); }
    static DateTime In(double seconds) { return ServerTime::UtcNow().AddSeconds(seconds); }

    static constexpr double Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
    Ref<BaseCountdownTimer> timer;
};

}

TEST_F(CountdownTimersTest, EachFormWritesTheTimeThatIsLeft) {
    struct Case {
        const char* form;
        double seconds;
        const char* text;
    };
    for (const Case& expected : {Case{R"("useLetters": false)", 5 * Hour + 3 * Minute + 9, "05:03:09"},
                                 {R"("useLetters": false)", 2 * Day + 5 * Hour + 9, "02:05:00:09"},
                                 {R"("text": "")", 5 * Hour + 9, "05h 00m 09s"},
                                 {R"("form": "Units")", 2 * Day + 9, "2d:00h:00m:09s"},
                                 {R"("useShortFormat": false)", Day + 13 * Hour, "2 days"},
                                 {R"("useShortFormat": false)", Day + 12 * Hour, "1 day"},
                                 {R"("form": "Short")", 3 * Day, "3d"},
                                 {R"("form": "Spaced")", 3 * Day, "3 d"},
                                 {R"("useShortFormat": false)", -1, "Last chance!"}}) {
        Make(Format(R"({{"base": "countdown", {0}}})", expected.form));
        timer->Populate(In(expected.seconds + 0.5));
        Step();
        EXPECT_EQ(TextOf("label"), expected.text);
    }

    Make(R"({"base": "countdown", "text": "Only {0} left!", "useShortFormat": false, "expiredLocalizationKey": ""})");
    timer->Populate(In(1.5));
    EXPECT_EQ(TextOf("label"), "Only 1 second left!");
    StepSeconds(2);
    EXPECT_EQ(TextOf("label"), "Only 0 seconds left!");

    Make(R"({"component": "SplitCountdownTimer", "children": {"daysText": {"text": ""}, "secondsText": {"text": ""}}})");
    timer->Populate(In(123 * Day + 4.5));
    Step(2);
    EXPECT_EQ(TextOf("daysText") + " " + TextOf("secondsText"), "123 04");
}

TEST_F(CountdownTimersTest, RunningOutSwitchesThePartsAndCallsOnceAndTheCallMayRestartIt) {
    Make(R"({"component": "BlankCountdownTimer", "children": {"visibleWhenActive0": {}, "visibleWhenExpired0": {}}})");
    int calls = 0;
    timer->Populate(In(1), {this, [&] {
                                if (++calls == 1) timer->UpdateTimer(In(1));
                            }});
    StepSeconds(0.9);
    EXPECT_EQ(calls, 0);
    StepSeconds(0.2);
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(Part("visibleWhenActive0")->IsActive() && !Part("visibleWhenExpired0")->IsActive());

    StepSeconds(5);
    EXPECT_EQ(calls, 2);
    EXPECT_TRUE(!Part("visibleWhenActive0")->IsActive() && Part("visibleWhenExpired0")->IsActive());
}

TEST_F(CountdownTimersTest, ATargetIsPreferredToTheGivenTimeAndWithoutOneTheFirstTimeHolds) {
    Make(R"({"base": "countdown", "timerTarget": "HolidayEventExpire"})");
    timer->Populate(In(10));
    timer->Populate(In(-10));
    EXPECT_TRUE(timer->Active());
    timer->UpdateTimer(In(-10));
    EXPECT_TRUE(timer->Expired());

    const auto status = Create<VIPStatusTO>();
    status->EndTime = In(Hour).UnixMilliseconds();
    Stats()->SetVIPStatusTO(status);
    Make(R"({"base": "countdown", "timerTarget": "VIPLevelExpire", "autoPopulate": true})");
    Step(2);
    EXPECT_EQ(TextOf("label"), "00h 59m 59s");
}

}
