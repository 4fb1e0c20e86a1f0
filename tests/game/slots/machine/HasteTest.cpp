#include "engine/platform/Input.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct HasteTest : MachineFixture {
    // The time until the message with the total of the respins appears. This doesn't use `PlayUntil`, which would close the message at
    // once.
    static double SecondsOfCollection() {
        const std::int64_t start = Clock::Frame();
        EXPECT_TRUE(StepUntil([] { return IsShown("respinCompleteSequence/message"); }));
        return double(Clock::Frame() - start) * Clock::FrameSeconds;
    }
};

TEST_F(HasteTest, ATapOnTheGreyButtonHurriesACollectionButNotItsMessage) {
    Enter("MaskedRider");
    const auto collect = [] { return Machine()->WaitsFor() == "the respins' collection"; };
    Ask("noNewCoin");
    Spin();
    PlayUntil(collect);
    const double unhurried = SecondsOfCollection();
    WaitIdle();

    Ask("noNewCoin");
    Spin();
    PlayUntil(collect);
    StepSeconds(3);
    EXPECT_TRUE(IsShown("spinButton/hasteHint"));
    Tap("spinButton");
    Step();
    EXPECT_FALSE(IsShown("spinButton/hasteHint"));
    EXPECT_LT(SecondsOfCollection(), unhurried / 2);
    EXPECT_EQ(Clock::TimeScale(), 1);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(HasteTest, ALongCollectionGathersSpeedByItselfAndItsMessageDoesNot) {
    Enter("StarPurse");
    Ask("fullGrid");
    Spin();
    PlayUntil([] { return Machine()->WaitsFor() == "the respins' collection"; });
    double fastest = 0;
    ASSERT_TRUE(StepUntil([&] {
        fastest = std::max(fastest, Clock::TimeScale());
        return IsShown("respinCompleteSequence/message");
    }));
    EXPECT_GT(fastest, 2);
    EXPECT_EQ(Clock::TimeScale(), 1);
    WaitIdle();
}

TEST_F(HasteTest, WhoHurriesACollectionReadsItsGreatestPrize) {
    Enter("MagmaQueen");
    Ask("cashpots");
    Spin();
    PlayUntil([] { return Machine()->WaitsFor() == "the respins' collection"; });
    Tap("spinButton");
    int framesToRead = 0;
    for (int frame = 0; frame < 900 && !IsShown("respinCompleteSequence/message"); ++frame) {
        if (frame % 12 == 0) ScriptPlayer().TapAgain();
        else Step();
        framesToRead += IsShown("timesText") && TextOf("timesText") == "PLATINUM!";
    }
    EXPECT_GE(framesToRead, 27);
    WaitIdle();
}

TEST_F(HasteTest, ATapAlsoHurriesTheWheelBehindAMessageAndTheLotteryWithinOne) {
    for (const auto& [title, outcome] : {std::pair{"SwiftPotMax", "pots"}, std::pair{"ValorShrine", "freeGames"}}) {
        SCOPED_TRACE(title);
        Enter(title);
        const auto secondsToFreeSpin = [&, outcome = outcome](bool taps) {
            constexpr Vec2 Anywhere{900, 500};
            constexpr int FramesBetweenTaps = 15;
            Ask(outcome);
            Spin();
            const std::int64_t start = Clock::Frame();
            PlayUntil([&] {
                if (taps && Clock::Frame() % FramesBetweenTaps == 0) Input::PressPointer(Anywhere);
                if (taps && Clock::Frame() % FramesBetweenTaps == 1) Input::ReleasePointer(Anywhere);
                return Machine()->IsInFreeGame() && Machine()->IsSpinning();
            });
            const double seconds = double(Clock::Frame() - start) * Clock::FrameSeconds;
            EXPECT_EQ(Clock::TimeScale(), 1);
            WaitIdle();
            return seconds;
        };
        EXPECT_LT(secondsToFreeSpin(true) + 1.5, secondsToFreeSpin(false));
        Play("leave");
    }
}

TEST_F(HasteTest, InAutoSpinsOneTapCountsForAllThatFollow) {
    Enter("NileSpell");
    const auto collects = [] { return Machine()->WaitsFor() == "the purple orbs"; };
    const auto framesOfCollection = [&](bool taps) {
        EXPECT_TRUE(StepUntil(collects));
        const std::int64_t start = Clock::Frame();
        if (taps) Input::PressPointer({900, 500}), Step(), Input::ReleasePointer({900, 500});
        EXPECT_TRUE(StepUntil([&] { return !collects(); }));
        return int(Clock::Frame() - start);
    };
    Ask("fiveOrbs fiveOrbs fiveOrbs fiveOrbs fiveOrbs");
    StartAutoSpins(4);
    const int unhurried = framesOfCollection(false);
    EXPECT_LT(framesOfCollection(true), unhurried / 2);
    EXPECT_LT(framesOfCollection(false), unhurried / 2);
    WaitIdle();
    Spin();
    EXPECT_EQ(framesOfCollection(false), unhurried);
}

TEST_F(HasteTest, InAFreeGameOfAutoSpinsTheHintDoesNotCoverStop) {
    Enter("MoonLamp");
    Ask("freeGames");
    StartAutoSpins(4);
    bool isCovered = false;
    PlayUntil([&] { return isCovered |= IsShown("spinButton/hasteHint"), PaidSpins() == 2; });
    EXPECT_FALSE(isCovered) << "a tap on it would end his auto spins";
}

TEST_F(HasteTest, StopEndsAutoSpinsAlsoInTheMidstOfAShow) {
    Enter("MoonLamp");
    Ask("longChain lose lose lose");
    StartAutoSpins(4);
    ASSERT_TRUE(StepUntil([] { return Machine()->IsHeld(); }));
    const int spins = backend.CountRequests("spinV2");
    EXPECT_TRUE(IsOn("spinButton")) << "or nobody would try";
    Tap("spinButton");
    EXPECT_FALSE(IsOn("spinButton"));
    StepSeconds(30);
    EXPECT_EQ(backend.CountRequests("spinV2"), spins);
}

TEST_F(HasteTest, TapsThatSpeedUpAShowTakeNoBetWhenItEnds) {
    Enter("ObeliskLords");
    Ask("nile");
    Spin();
    PlayUntilHeld();
    constexpr int FramesBetweenTaps = 6;
    ASSERT_TRUE(StepUntil([] {
        if (Clock::Frame() % FramesBetweenTaps == 0) ScriptPlayer().TapAgain();
        return IsOn("spinButton");
    }));
    StepSeconds(0.2);
    ScriptPlayer().TapAgain();
    StepSeconds(1);
    EXPECT_EQ(PaidSpins(), 1);
    WaitIdle();
    Spin();
}

}
}
