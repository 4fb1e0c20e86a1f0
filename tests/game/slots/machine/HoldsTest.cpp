#include "game/slots/machine/Holds.h"

#include "game/casino/logic/SlotsViewEvent.h"
#include "game/slots/blocks/Join.h"
#include "game/slots/blocks/Stages.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct HoldsTest : FrameworkTest {
    Delegate<void()> Note(std::string word) {
        return {this, [this, word] { story += word; }};
    }

    Holds holds;
    std::string story;
};

TEST_F(HoldsTest, TheLastAnswerFreesTheMachineBeforeItsStepRuns) {
    holds.onFreed = Note("free ");
    const auto first = holds.Open("first", Note("a "), Waits::ForAnimation), second = holds.Open("second", Note("b "), Waits::ForAnimation);
    second();
    EXPECT_TRUE(holds.IsOpen());
    first();
    first();
    EXPECT_EQ(story, "b free a ");
    ExpectError("[first] was answered twice", 1);
}

TEST_F(HoldsTest, ALostAnswerRunsItsStepInTheNextFrame) {
    holds.Open("lost show", Note("step"), Waits::ForPlayer);
    EXPECT_EQ(story, "");
    Step(2);
    EXPECT_EQ(story, "step");
    EXPECT_FALSE(holds.IsOpen());
    ExpectError("[lost show] was let go", 1);
}

TEST_F(HoldsTest, OnlyThePlayerMayTakeLong) {
    const auto show = holds.Open("show", {}, Waits::ForAnimation), choice = holds.Open("choice", {}, Waits::ForPlayer);
    StepSeconds(29);
    EXPECT_TRUE(Errors().IsEmpty());
    holds.NotePlayersTurn();
    StepSeconds(29);
    ExpectError("still held by [show]", 1);
}

TEST_F(HoldsTest, NothingGoesOnAfterAFatalError) {
    const auto answer = holds.Open("show", Note("step"), Waits::ForAnimation);
    holds.Open("lost", Note("step"), Waits::ForAnimation);
    holds.Abandon();
    answer();
    Step(3);
    EXPECT_EQ(story, "");
}

TEST_F(HoldsTest, AJoinEndsOnceHoweverItsShowsEnd) {
    Join(0, Note("none "));
    const auto arrive = Join(2, Note("both "));
    arrive();
    Step(3);
    EXPECT_EQ(story, "none ");
    arrive();
    arrive();
    Join(2, Note("lost"))();
    Step(3);
    EXPECT_EQ(story, "none both lost");
    ExpectError("1 of several shows ended without an answer", 1);
}

TEST_F(HoldsTest, EachDueStagePlaysOnceASpin) {
    Stages stages;
    Delegate<void()> endGems;
    bool hasWilds = false;
    stages.Add({this, [] { return true; }}, {this, [&](Delegate<void()> done) { story += "gems ", endGems = done; }});
    stages.Add({this, [&] { return hasWilds; }}, {this, [&](Delegate<void()> done) { story += "wilds ", done(); }});

    stages.Play(Note("end "));
    hasWilds = true;
    endGems();
    stages.Play(Note("again "));
    EXPECT_EQ(story, "gems wilds end again ");
    GameEngine::DispatchEvent(SlotsViewEvent::OnSpinStarted);
    EXPECT_TRUE(stages.IsAnyDue());
}

}
}
