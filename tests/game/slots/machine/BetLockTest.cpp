/*
 * Checks when the player may change the bet. Spins that cost nothing must keep the bet that won
 * them, so the controls are watched at each rest before such a spin; after a paid win they must
 * come back once the win is counted or skipped.
 */
#include "game/slots/SlotMachine.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct RespinCase {
    const char *title, *outcome;
    // Supplies the name of each case, so a title must be unique and made of letters, digits or
    // underscores.
    friend void PrintTo(const RespinCase& tested, std::ostream* out) { *out << tested.title; }
};

struct BetLockTest : MachineFixture, testing::WithParamInterface<RespinCase> {};

TEST_P(BetLockTest, ASpinThatCostsNothingIsPlayedAtTheBetThatHasWonIt) {
    EnterAndSpin(GetParam().title, GetParam().outcome);
    int restsBeforeFreeSpins = 0, restsWithoutLock = 0;
    // The condition is asked again and again during play, so it also does the counting. A rest
    // counts if the next spin is free, and it counts against the machine if the bet could be
    // changed then.
    PlayUntil([&] {
        const bool isFreeSpinNext = !Machine()->IsSpinning() && Machine()->ActiveController()->IsFreeOfCharge();
        restsBeforeFreeSpins += isFreeSpinNext;
        restsWithoutLock += isFreeSpinNext && Machine()->BettingView()->IsBettingControlsActive();
        return !HasStepsLeft() && Machine()->IsAtRest();
    });
    // Without a single rest before a free spin the next check would pass while proving nothing.
    EXPECT_GT(restsBeforeFreeSpins, 0);
    EXPECT_EQ(restsWithoutLock, 0);
    WaitIdle();
    EXPECT_TRUE(Machine()->BettingView()->IsBettingControlsActive());
}

INSTANTIATE_TEST_SUITE_P(, BetLockTest,
                         testing::Values(RespinCase{"BambooGrove", "respins"}, RespinCase{"HiddenShaft", "respins"},
                                         RespinCase{"KittyCrown", "respins"}, RespinCase{"LassoRunDeluxe", "goldOrbs"},
                                         RespinCase{"ObeliskLords", "allLords"}, RespinCase{"OutlawJack", "hyperSpins"},
                                         RespinCase{"SkyTalon", "respin"}),
                         testing::PrintToStringParamName());

struct BetAfterAWinTest : MachineFixture {};

// While the machine counts a win, he can't change the bet, as a feature that is played at the old bet may follow.
TEST_F(BetAfterAWinTest, CanBeChangedOnceTheWinIsCountedOrSkipped) {
    const auto canChange = [] { return Machine()->BettingView()->IsBettingControlsActive(); };
    const auto isShowing = [] { return Machine()->IsShowingWinnings(); };
    EnterAndSpin("StoneSeeker", "niceWin niceWin");
    PlayUntil(isShowing);
    EXPECT_FALSE(canChange());
    // Reaching this step means that the count is over while the win is still being shown.
    PlayUntil([] { return Machine()->ResultsRenderer()->CurrentResultStep() == ResultStepEnum::MatchesWin; });
    EXPECT_TRUE(canChange());
    WaitIdle();
    Spin();
    PlayUntil(isShowing);
    // This tap cuts the second win's count short, the other way to get the controls back.
    Tap("spinButton");
    WaitIdle();
    EXPECT_TRUE(canChange());
}

}
}
