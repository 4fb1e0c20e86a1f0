// On PixieGlow and RiverIdol, prizes wait in queues above the reels.
#include "engine/core/text/Text.h"
#include "tests/game/machines/cash/QueueMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct QueueMachinesTest : QueueMachineFixture, testing::WithParamInterface<const char*> {
    // The prizes that wait in the queues at a bet. `bet` is its place in the list of bets, from 0.
    PrizeQueueMaps WaitingAt(int bet) const {
        for (const auto& entry : Machine()->Data<Backend::QueueSlotDataSTO>()->QueuesByBet)
            if (entry->BetMultiplier == Plan().multipliers[bet]) return entry->Queues;
        return {};
    }

    std::string prizes = GetParam() == std::string("PixieGlow") ? "oneOrb twoOrbs threeOrbs" : "oneJewel twoJewels threeJewels";
};

TEST_P(QueueMachinesTest, EachSpinPlaysForTheFrontPrizesThatTheLastReplyAnnouncedAndPaysWhatTheySay) {
    Enter(GetParam());
    EXPECT_EQ(Shown(), Announced());
    const Vec2 front = Queue(2)->Front()->OwnerSceneObject().LocalPosition();
    Ask(prizes + " lose " + prizes);
    for (int spin = 1; spin <= 7; ++spin) {
        const List<List<int>> announced = Announced();
        Spin();
        StepSeconds(0.6);
        EXPECT_EQ(Shown(), announced) << spin;
        EXPECT_EQ(Queue(2)->Front()->OwnerSceneObject().LocalPosition(), front) << spin;
        PlayUntil([] { return !Machine()->IsSpinning(); });
        EXPECT_EQ(WonCoins(), replies.Last().record["TotalAdditionalPay"].AsInt64()) << spin;
        if (Machine()->IsFreeGameTriggered()) break; // the prize at the front may be a free game
        WaitIdle();
    }
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_P(QueueMachinesTest, TheFreeGamesMessageAndTheWinMeterTellAllThatItHasWon) {
    Enter(GetParam());
    Ask("freeGames " + Text::Join(List<std::string>::Filled(20, "freeWin"), " "));
    for (int spin = 0; spin < 5; ++spin) WaitIdle(), Spin();
    std::string told;
    PlayUntil([&] {
        if (IsShown("featureCompleteSequenceView/message")) told = Child("featureCompleteSequenceView/number")->Get<Label>()->Text();
        return !told.empty() && Machine()->IsInStandardGame();
    });
    std::int64_t won = 0;
    for (const Reply& reply : replies) won += reply.won;
    ASSERT_GT(replies.Last().won, 0) << "the last spin";
    EXPECT_EQ(told, FormatCount(won));
    EXPECT_EQ(Machine()->WinNumberText()->Text(), told);
}

TEST_P(QueueMachinesTest, AFreeGameBringsNewPrizesAndThenThoseOfTheBetAreBackAlsoAfterARestart) {
    Enter(GetParam());
    ChangeBet(1);
    PlayOutcome("lose");
    Ask("freeGames");
    for (int spin = 0; spin < 5; ++spin) WaitIdle(), Spin();
    PlayUntil([&] { return replies.Last().record["CurrentSpin"].AsInt() == 2; });
    const PrizeQueueMaps announced = Announced(), ofBet = WaitingAt(1);
    EXPECT_TRUE(Machine()->IsInFreeGame());
    EXPECT_NE(announced, ofBet);
    const std::string front = Queue(2)->Prizes()[1]->NumberText();
    RestartAndResume();
    EXPECT_EQ(Shown(), announced);
    EXPECT_EQ(Queue(2)->Front()->OwnerSceneObject().Find("numberText")->Get<Label>()->Text(), front);
    PlayUntil([&] { return !Machine()->IsInFreeGame(); });
    EXPECT_EQ(Shown(), ofBet);
    WaitIdle();
    Spin();
    StepSeconds(0.6);
    EXPECT_EQ(Shown(), ofBet);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

// If all bets shared the same prizes, he could bet low until a great prize is next, and then bet high.
TEST_P(QueueMachinesTest, EachBetHasPrizesOfItsOwnWhichPayWhatTheySay) {
    Enter(GetParam());
    const PrizeQueueMaps start = Shown();
    const std::int64_t coins = Queue(2)->Front()->Amount();
    PlayOutcome("lose");
    WaitIdle();
    const PrizeQueueMaps ofLowBet = Announced();

    ChangeBet(1);
    EXPECT_EQ(Shown(), start);
    EXPECT_EQ(Queue(2)->Front()->Amount(), coins / Plan().multipliers[0] * Plan().multipliers[1]);
    Ask(prizes);
    Spin();
    PlayUntil([] { return !Machine()->IsSpinning(); });
    EXPECT_GT(WonCoins(), 0);
    EXPECT_EQ(WonCoins(), replies.Last().record["TotalAdditionalPay"].AsInt64());
    WaitIdle();

    ChangeBet(-1);
    EXPECT_EQ(Shown(), ofLowBet);
}

INSTANTIATE_TEST_SUITE_P(, QueueMachinesTest, testing::Values("PixieGlow", "RiverIdol"),
                         [](const auto& info) { return std::string(info.param); });

struct RiverIdolTest : QueueMachineFixture {
    static bool Shines(int queue) { return Queue(queue)->Front()->OwnerSceneObject().Find("shine")->IsActive(); }
};

TEST_F(RiverIdolTest, ThreeJewelsAreCalledAndFlyToTheWinMeterBeforeItCounts) {
    const auto inSight = [] {
        int count = 0;
        for (int queue = 2; queue <= 4; ++queue) count += Queue(queue)->Front()->OwnerSceneObject().IsActiveInHierarchy();
        return count;
    };
    Enter("RiverIdol");
    Ask("threeJewels");
    Spin();
    ASSERT_TRUE(StepUntil([] { return IsShown("callOut/sign"); }, 20));
    EXPECT_EQ(TextOf("callOut/timesText"), "3 JEWELS!");
    ASSERT_TRUE(StepUntil([&] { return inSight() == 1; }));
    EXPECT_EQ(Machine()->WinNumberText()->Text(), "");
    ASSERT_TRUE(StepUntil([&] { return inSight() == 0; }));
    WaitIdle();
    Spin();
    StepSeconds(1.5);
    EXPECT_EQ(inSight(), 3);
    for (int queue = 2; queue <= 4; ++queue) EXPECT_TRUE(Queue(queue)->Prizes().Last()->OwnerSceneObject().IsActiveInHierarchy());
}

TEST_F(RiverIdolTest, AWonJackpotJewelShinesWithASoundOfItsOwn) {
    Enter("RiverIdol");
    Ask("platinum");
    for (int spin = 0; spin < 5; ++spin) WaitIdle(), Spin();
    PlayUntil([] { return IsHeard("RiverIdolTreasure"); });
    EXPECT_FALSE(IsHeard("RiverIdolGem"));
    for (int queue = 2; queue <= 4; ++queue) EXPECT_EQ(Shines(queue), Machine()->Data<Backend::QueueSlotDataSTO>()->HasWon(queue)) << queue;
    EXPECT_GE(LastRecord()["ProgressivesWins"].AsInt64(), 400 * replies.Last().cost);
    WaitIdle();
    Spin();
    StepSeconds(0.6);
    EXPECT_FALSE(Shines(2) || Shines(3) || Shines(4));
}

}
}
