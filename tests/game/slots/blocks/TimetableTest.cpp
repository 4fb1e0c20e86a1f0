/*
 * Runs small timetables whose rows each add a letter to `done`, so that the string shows which
 * rows ran and in what order. Rows belong to a numbered step, and `Play` starts one step and drops
 * what is left of another.
 */
#include "game/slots/blocks/Timetable.h"

#include "tests/support/EngineTest.h"

namespace Com::Velquor::Corvane {
namespace {

class TimetableTest : public EngineTest {
protected:
    Delegate<void()> Note(char letter) {
        return {this, [this, letter] { done += letter; }};
    }

    Timetable table;
    std::string done;
};

TEST_F(TimetableTest, RowsRunAtTheirTimesAndANewStepDropsTheRest) {
    // Step 1 gives a at 0, b at 1 and c at 1.5, as `Then` counts from the row before it in the
    // same step and passes over x. The d at 2 is dropped by the second `Play`.
    table.SetRows({{1, Timetable::At(1), Note('b')},
                   {2, Timetable::At(0.5), Note('x')},
                   {1, Timetable::Then(0.5), Note('c')},
                   {1, Timetable::At(0), Note('a')},
                   {1, Timetable::At(2), Note('d')}});
    table.Play(1);
    EXPECT_EQ(done, "a");
    StepSeconds(1.4);
    EXPECT_EQ(done, "ab");
    StepSeconds(0.2);
    EXPECT_EQ(done, "abc");
    table.Play(2);
    StepSeconds(3);
    EXPECT_EQ(done, "abcx");
}

TEST_F(TimetableTest, ARowThatStartsAnotherStepEndsItsOwn) {
    const Delegate<void()> next{this, [this] { table.Play(2); }};
    // At 0 the row runs inside `Play` itself, at 0.5 during a later frame. In both cases a must
    // not follow.
    for (const double time : {0.0, 0.5}) {
        done.clear();
        table.SetRows({{1, Timetable::At(time), next}, {1, Timetable::Then(0), Note('a')}, {2, Timetable::At(0), Note('x')}});
        table.Play(1);
        StepSeconds(1);
        EXPECT_EQ(done, "x") << time;
    }
}

TEST_F(TimetableTest, AnAnimationsEndCountsOnceAndIsNotAwaitedForEver) {
    table.SetRows({{1, Timetable::AfterAnimation(), Note('a')}, {1, Timetable::Then(1), Note('b')}});
    table.Play(1);
    StepSeconds(5);
    EXPECT_EQ(done, "");
    table.AnimationComplete();
    table.AnimationComplete();
    EXPECT_EQ(done, "a");
    // Long enough to show that the wait, once answered, doesn't run out later and add a second a.
    StepSeconds(Timetable::LongestAnimationSeconds);
    EXPECT_EQ(done, "ab");

    // Nobody reports an end this time, so the wait runs out, a follows with an error, and b comes
    // one second later.
    table.Play(1);
    StepSeconds(Timetable::LongestAnimationSeconds + 1.2);
    EXPECT_EQ(done, "abab");
    ExpectError("No animation reported its end", 1);
}

}
}
