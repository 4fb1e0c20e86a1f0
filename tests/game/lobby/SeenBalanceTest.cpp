/*
 * Makes a player miss the arrival of coins, then checks how many the next start counts up for him.
 * The tests bring about a win or a gift, leave at a chosen moment and hand their own fixture to
 * CountedUpAtNextStartOf, which yields the sum. SeenBalanceTest begins in the lobby, while
 * UnseenPrizeTest plays at a machine and takes the amounts from its replies.
 */
#include "game/features/dailyrewards/DailyRewardsManager.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SeenBalanceTest : LobbyScreenTest {
    void SetUp() override { Start(); }

    // The outcome has to be set before the tap, as it applies to the next spin. The last step
    // decides what he sees: "wait 500ms" leaves while the reels turn, "wait idle" after they are
    // done.
    static void Spin(std::string_view outcome, std::string_view until) {
        Play(Format("enter ScorchPepper \n wait idle \n backend next {0} \n tap spinButton \n {1}", outcome, until));
    }
};

TEST_F(SeenBalanceTest, AWinIsCountedUpAtTheNextStartWhenTheGameEndsBeforeItsReelsStop) {
    Spin("bigWin", "wait 500ms");
    const std::int64_t before = Coins();
    EXPECT_GT(CountedUpAtNextStartOf(*this), 0);
    EXPECT_GT(Coins(), before);
    EXPECT_EQ(CountedUpAtNextStartOf(*this), 0) << "he has seen it";
}

TEST_F(SeenBalanceTest, NothingIsCountedUpThatHeHasSeen) {
    Spin("bigWin", "wait idle");
    StepSeconds(3);
    EXPECT_EQ(CountedUpAtNextStartOf(*this), 0);
}

TEST_F(SeenBalanceTest, AGiftWhoseAnswerNeverCameIsCountedUpAtTheNextStart) {
    // With "lose" the gift is booked and just its answer is missing, so 20,000 coins are counted
    // up. With "silence" nothing was booked, hence 0.
    for (const auto& [fault, coins] : {std::pair{"lose", 20'000}, {"silence", 0}}) {
        SCOPED_TRACE(fault);
        backend.Command("rewards ready");
        Restart();
        // Set after the restart and right before the request, so that the fault meets this one.
        backend.Command(Format("fail {0} collectDailyRewards", fault));
        GameEngine::GetService<DailyRewardsManager>()->RequestCollectReward("LargeChest", true);
        StepSeconds(1);
        EXPECT_EQ(CountedUpAtNextStartOf(*this), coins);
    }
}

// If the game ends before he has seen the coins that he has won, the next start counts them up. This must also hold for prizes that are not
// among the usual wins of a spin, such as that of a bonus game.
struct UnseenPrizeTest : MachineFixture {
    bool IsGreat(const Reply& reply) const { return reply.won >= 15 * Plan().minBets[0] * Plan().multipliers[0]; }
};

TEST_F(UnseenPrizeTest, ThatOfABonusGameIsCountedUp) {
    EnterAndSpin("LotusNights", "topPrize");
    ASSERT_TRUE(StepUntil([] { return CanTap("playNowButton"); }));
    Tap("playNowButton");
    PlayUntil([&] { return replies.Count() > 1 && replies.Last().won > 0; });
    EXPECT_EQ(LobbyScreenTest::CountedUpAtNextStartOf(*this), replies.Last().won);
}

TEST_F(UnseenPrizeTest, ThatOfABoughtWheelIsCountedUp) {
    Enter("SwiftPotDial");
    do {
        WaitIdle();
        // Taken before the purchase, so that the wait below ends with the reply to this one and
        // not with an earlier one.
        const int before = replies.Count();
        Buy(1);
        PlayUntil([&] { return replies.Count() > before; });
    } while (!IsGreat(replies.Last()) || Session().round);
    EXPECT_GT(LobbyScreenTest::CountedUpAtNextStartOf(*this), 0);
}

}
}
