#include "framework/ui/animation/TweenUtils.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/animation/TweenStepSequencer.h"
#include "framework/ui/animation/TweenedNumber.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

struct RollingNumberTest : FrameworkTest {
    Ref<Label> label = SceneObject::Create("amount")->Add<Label>();
};

TEST_F(RollingNumberTest, ARollUpEndsOnItsNumberInEveryForm) {
    std::string atCompletion;
    TweenUtils::TweenNumber(0, 9007199254740993, label, 1, true, {this, [&] { atCompletion = label->Text(); }});
    StepSeconds(1);
    EXPECT_EQ(atCompletion, "9,007,199,254,740,993");
    TweenUtils::TweenNumber(5000, 1000, label, 1, false);
    StepSeconds(0.5);
    EXPECT_EQ(label->Text(), "2000");
    Tween::KillAll();
    TweenUtils::TweenNumber(0, 1234567, label, 1, true, {}, true, true, 3).Kill(true);
    EXPECT_EQ(label->Text(), "1.235M");
}

TEST_F(RollingNumberTest, ACounterCarriesItsFractionAndTakesNewTargets) {
    TweenedNumber counter(label, {this, [](std::int64_t value) { return Format("{0} points", value); }}, 100);
    EXPECT_EQ(label->Text(), "100 points");
    counter.TweenTo(110, 1);
    Step(16);
    EXPECT_EQ(label->Text(), "105 points");
    counter.TweenTo(INT64_MAX, 1);
    StepSeconds(1);
    EXPECT_EQ(label->Text(), "9223372036854775807 points");
    counter.TweenTo(7, 1);
    EXPECT_EQ(label->Text(), "7 points");
    counter.TweenTo(1000, 1);
    counter.Destroy();
    StepSeconds(1);
    EXPECT_EQ(label->Text(), "7 points");
}

struct TweenStepSequencerTest : FrameworkTest {
    void Count() { ++count; }

    TweenStepSequencer steps;
    int count = 0;
};

TEST_F(TweenStepSequencerTest, AStepThatThrowsIsAWarningAndTheNextRuns) {
    Answer<> done;
    steps.AppendCallback({this, &TweenStepSequencerTest::Count});
    steps.AppendCallback({this, [] { Throw("no such symbol"); }});
    steps.AppendInterval(0.5);
    steps.AppendCallback(done);
    Step(14);
    EXPECT_TRUE(WasLogged("TweenHandler Unfulfilled Callback: Order[1] - Method[TweenUtilsTest.cpp:"));
    EXPECT_TRUE(WasLogged("Exception[no such symbol]"));
    EXPECT_FALSE(done.IsOver());
    Step();
    EXPECT_TRUE(done.HasCome());
    EXPECT_FALSE(steps.IsPlaying());
}

TEST_F(TweenStepSequencerTest, RefreshLeavesTheOldRunPlayingAndRestartCutsIt) {
    for (const auto begin : {&TweenStepSequencer::Refresh, &TweenStepSequencer::Refresh, &TweenStepSequencer::Restart}) {
        (steps.*begin)();
        steps.AppendInterval(1);
        steps.AppendCallback({this, &TweenStepSequencerTest::Count});
        Step();
    }
    StepSeconds(1);
    EXPECT_EQ(count, 2);
}

}
}
