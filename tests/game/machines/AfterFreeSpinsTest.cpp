#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SignCase {
    const char *title, *outcome, *sign;
    friend void PrintTo(const SignCase& tested, std::ostream* out) { *out << tested.title; }
};

struct AfterFreeSpinsTest : MachineFixture, testing::WithParamInterface<SignCase> {};

// In some free spins a sign lights up beside the reels, such as a multiplier. In the base game it must be out again, or the player would
// expect the same of his next spin.
TEST_P(AfterFreeSpinsTest, WhatTheLastOneHasLitIsOut) {
    const auto& [title, outcome, sign] = GetParam();
    Enter(title);
    bool wasLit = false;
    for (int tries = 0; tries < 12 && !wasLit; ++tries) {
        Ask(outcome);
        do {
            Spin();
            PlayUntil([&, sign = sign] {
                if (Machine()->IsInFreeGame() && !Machine()->IsNextButtonMode()) wasLit = IsShown(sign);
                return Machine()->IsAtRest();
            });
            WaitIdle();
        } while (HasStepsLeft());
        EXPECT_FALSE(IsShown(sign));
    }
    EXPECT_TRUE(wasLit);
}

struct TotalOfFreeSpinsTest : MachineFixture {};

TEST_F(TotalOfFreeSpinsTest, StaysOnTheWinMeterUntilTheNextSpin) {
    Enter("SavannaHunt");
    PlayOutcome("freeGames");
    const std::int64_t won = replies.Last().record["AccumulatedWinnings"].AsInt64();
    EXPECT_GT(won, 0);
    EXPECT_EQ(Machine()->WinNumberText()->Text(), FormatCount(won));
    Ask("lose");
    Spin();
    EXPECT_EQ(Machine()->WinNumberText()->Text(), FormatCount(won)) << "he may still be reading it";
    StepSeconds(5);
    EXPECT_EQ(Machine()->WinNumberText()->Text(), "");
}

struct LeavingRespinsTest : MachineFixture {};

TEST_F(LeavingRespinsTest, EndsTheAutoSpinsAroundThem) {
    for (const auto& [title, outcome] :
         {std::pair{"LassoRunDeluxe", "fewWilds"}, {"KittyCrown", "threeRespins"}, {"OutlawJack", "hyperSpins"}}) {
        SCOPED_TRACE(title);
        Enter(title);
        replies.Clear();
        Ask(outcome);
        StartAutoSpins(3);
        PlayUntil([&] { return replies.Count() == 2 && Machine()->IsSpinning(); });
        Tap("spinButton");
        WaitIdle();
        EXPECT_EQ(PaidSpins(), 1);
        EXPECT_TRUE(IsOn("storeButton") && IsOn("betUpButton"));
    }
}

// He has tapped through the wins of all respins. The tap on the last one must not start a paid spin, which the respins' message would hide.
TEST_F(LeavingRespinsTest, ByATapOnTheLastWinAsksForNoPaidSpin) {
    for (const auto& [title, outcome] : {std::pair{"LassoRunDeluxe", "manyWilds"},
                                         {"OutlawJack", "hyperSpins"},
                                         {"HiddenShaft", "respins"},
                                         {"KittyCrown", "respins"},
                                         {"MintPress", "respin"}}) {
        SCOPED_TRACE(title);
        Enter(title);
        const auto isFree = [] { return Machine()->ActiveController()->IsFreeOfCharge(); };
        bool isTapped = false;
        for (int tries = 0; tries < 12 && !isTapped; ++tries) {
            WaitIdle();
            replies.Clear();
            Ask(outcome);
            Spin();
            PlayUntil(isFree);
            PlayUntil([&] { return !isFree() && !Machine()->IsSpinning(); });
            isTapped = Machine()->IsShowingWinnings() && IsOn("spinButton");
            if (isTapped) Tap("spinButton");
            WaitIdle();
            EXPECT_EQ(PaidSpins(), 1);
        }
        EXPECT_TRUE(isTapped);
    }
}

INSTANTIATE_TEST_SUITE_P(Machines, AfterFreeSpinsTest,
                         testing::Values(SignCase{"WyrmOrbMax", "freeGames", "wildMultiplierText"},
                                         SignCase{"QuetzalStone", "freeGames", "wheelWinHighlighter"},
                                         SignCase{"StormCoffer", "lastSpin", "reelExtender/reel0"}),
                         [](const auto& tested) { return std::string(tested.param.title); });

}
}
