/*
 * Checks the popup that tells a player at the next start of coins whose arrival he missed. The
 * tests end the game at a chosen moment, restart it and read the popup's title and text; where
 * there is no news, the lobby must be usable at once. News stays until he answers it with
 * primaryButton, so a test with several starts or several news has to press that in between.
 */
#include "game/lobby/popups/UnseenWin.h"
#include "game/features/dailyrewards/DailyRewardsManager.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/MachineFixture.h"

#include <gmock/gmock.h>

namespace Com::Velquor::Corvane {
namespace {

struct UnseenWinTest : LobbyScreenTest {
    void SetUp() override { Start(); }

    static void Spin(std::string_view outcome, std::string_view until) {
        Play(Format("enter ScorchPepper \n wait idle \n backend next {0} \n tap spinButton \n {1}", outcome, until));
    }
};

TEST_F(UnseenWinTest, AMachinesBigWinIsToldAtTheNextStartWhenTheGameEndsBeforeItsReelsStop) {
    Spin("bigWin", "wait 500ms");
    // Read while the reels still turn, when the win is not yet in his balance. The popup must name
    // the difference: from 1,000,000 to 1,050,000 it says "50,000 coins".
    const std::int64_t before = Stats()->RegularCurrency();
    // Nobody answers between these two starts, so both must tell the same win. The third start,
    // after the answer, must be silent.
    for (int start = 0; start < 2; ++start) {
        Restart();
        EXPECT_EQ(PopupTitle(), "GOOD NEWS!") << "until he has answered";
        EXPECT_THAT(TextOf("popupDescText"), testing::HasSubstr(FormatCount(Stats()->RegularCurrency() - before) + " coins"));
    }
    Press("primaryButton"), StepSeconds(1);
    Restart();
    EXPECT_TRUE(IsUsable());
}

TEST_F(UnseenWinTest, APurchaseAndASpinAreToldOneAfterTheOther) {
    // Stands in for a purchase that was never shown. It has its own key, so the spin's win doesn't
    // replace it, and it is told first.
    UnseenWin::Keep("StoreUnseen", 7000);
    Spin("bigWin", "wait 500ms");
    Restart();
    for (const char* words : {"last deal", "You won"}) {
        EXPECT_THAT(TextOf("popupDescText"), testing::HasSubstr(words));
        Press("primaryButton"), StepSeconds(1);
    }
    EXPECT_TRUE(IsUsable());
}

TEST_F(UnseenWinTest, NobodyIsToldOfASmallWinNorOfOneThatHeHasSeen) {
    // Lets the big win bring up the popup with rateUsButton. In the first case below the game ends
    // while that is open, and the win must already count as seen. The last case ends before the
    // reels stop, but its win is too small to tell.
    SetSetting("RateUsPopupMinPlayerAge", 0), SetSetting("RateUsBigWinMultiplierRequired", 10);
    for (const auto& [outcome, until] : {std::pair{"bigWin", "wait for rateUsButton"}, {"bigWin", "wait idle"}, {"win", "wait 500ms"}}) {
        Spin(outcome, until);
        Restart();
        EXPECT_TRUE(IsUsable()) << outcome;
    }
}

// One that the backend has never heard of, and coins from his other device, are no news of it.
TEST_F(UnseenWinTest, AGiftWhoseAnswerNeverCameIsToldAtTheNextStart) {
    const struct {
        const char *fault, *otherDevice, *told;
    } cases[] = {{"lose", "give XP 0", "20,000 coins"}, {"silence", "give XP 0", ""}, {"lose", "give XP 5", ""}};
    for (const auto& [fault, otherDevice, told] : cases) {
        SCOPED_TRACE(Format("{0}, {1}", fault, otherDevice));
        backend.Command("rewards ready");
        Restart();
        backend.Command(Format("fail {0} collectDailyRewards", fault));
        GameEngine::GetService<DailyRewardsManager>()->RequestCollectReward("LargeChest", true);
        StepSeconds(1);
        // Comes after the lost answer and before the restart, as if he had played elsewhere
        // meanwhile. With 5 XP gained there, the added coins can't be put down to the gift, so
        // nothing is told.
        backend.Command(otherDevice);
        Restart();
        // An empty text means that no popup may come, which the check for a usable lobby then
        // covers.
        if (*told) {
            EXPECT_THAT(TextOf("popupDescText"), testing::HasSubstr(told));
            Press("primaryButton"), StepSeconds(1);
        }
        EXPECT_TRUE(IsUsable());
    }
}

// What no spin's usual sums tell.
struct UnseenPrizeTest : MachineFixture {
    // Measured by the machine's first bet and multiplier: with 100 and 2, a prize of 3,000 or more
    // is great.
    bool IsGreat(const Reply& reply) const { return reply.won >= 15 * Plan().minBets[0] * Plan().multipliers[0]; }

    void ExpectToldAtTheNextStart() {
        // Kept from before the restart, so that the popup is compared with the prize itself.
        const std::int64_t won = replies.Last().won;
        ASSERT_TRUE(IsGreat(replies.Last()));
        Restart();
        EXPECT_EQ(LobbyScreenTest::PopupTitle(), "GOOD NEWS!");
        EXPECT_THAT(TextOf("popupDescText"), testing::HasSubstr(FormatCount(won) + " coins"));
    }
};

TEST_F(UnseenPrizeTest, ThatOfABonusGameIsTold) {
    EnterAndSpin("LotusNights", "topPrize");
    ASSERT_TRUE(StepUntil([] { return CanTap("playNowButton"); }));
    Tap("playNowButton");
    PlayUntil([&] { return replies.Count() > 1 && replies.Last().won > 0; });
    ExpectToldAtTheNextStart();
}

TEST_F(UnseenPrizeTest, ThatOfABoughtWheelIsTold) {
    Enter("SwiftPotDial");
    do {
        WaitIdle();
        const int before = replies.Count();
        Buy(1);
        PlayUntil([&] { return replies.Count() > before; });
    } while (!IsGreat(replies.Last()) || Session().round);
    ExpectToldAtTheNextStart();
}

}
}
