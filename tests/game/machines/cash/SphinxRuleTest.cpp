#include "engine/animation/Skeleton.h"
#include "game/machines/cash/SphinxRule/SphinxRuleSlotDataSTO.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

struct SphinxRuleTest : MachineFixture {
    static int Stars() { return int(Child("progressBar")->Get<Meter>()->Value()); }
    static std::string OpenPots() {
        std::string open;
        for (int i = 0; i < 5; ++i) open += Child(Format("progressBar/lamp{0}/light", i))->IsActive() ? '1' : '0';
        return open;
    }
    static std::int64_t WinBox() { return Machine()->ResultsRenderer()->WinMeter().Shown(); }

    static std::int64_t Coins(const Reply& reply) {
        std::int64_t coins = 0;
        for (const JsonValue& sphinx : reply.record["TransferSymbolsList"].Items()) coins += sphinx["Value"].AsInt64();
        return coins;
    }

    void Start(const char* outcome) { EnterAndSpin("SphinxRule", outcome); }
};

TEST_F(SphinxRuleTest, ASphinxsCoinsFlyToTheWinBoxAndItsStarToTheNextPot) {
    Start("coinAndStar");
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsResultReceived(); });
    for (; Machine()->IsSpinning(); Step()) ASSERT_TRUE(Machine()->SpinButton()->Interactable()) << "as in a spin without wilds";
    PlayUntil([] { return Machine()->IsHeld(); });
    const std::int64_t before = WinBox(), coins = 5 * replies[0].cost;
    EXPECT_EQ(replies[1].won, coins);
    EXPECT_FALSE(Machine()->SpinButton()->Interactable());
    StepSeconds(0.9);
    EXPECT_EQ(WinBox(), before);
    StepSeconds(0.7);
    EXPECT_EQ(WinBox(), before + coins);
    EXPECT_TRUE(Machine()->IsHeld());
    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }, 2));
    EXPECT_EQ(TextOf("winMessageText"), "NICE WIN!");
    StepSeconds(0.7);
    EXPECT_EQ(Stars(), 1);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(SphinxRuleTest, TapsThatHurryTheCoinsDoNotBringThemTwice) {
    Start("moreFreeGames");
    std::int64_t tooMany = 0;
    int frame = 0;
    PlayUntil([&] {
        if (++frame % 25 == 0 && CanTap("spinButton")) Tap("spinButton");
        if (Machine()->IsInFreeGame()) tooMany = std::max(tooMany, WinBox() - replies.Last().record["AccumulatedWinnings"].AsInt64());
        return Machine()->IsAtRest();
    });
    EXPECT_EQ(tooMany, 0);
}

TEST_F(SphinxRuleTest, TheLinesWinIsCountedFirstAndTheLastPotOnlyByItsCoinShower) {
    Start("allPots");
    PlayUntil([&] { return replies.Count() == 5 && Machine()->IsHeld(); });
    const std::int64_t total = replies[4].record["AccumulatedWinnings"].AsInt64(), pot = 100 * replies[0].cost;
    EXPECT_EQ(WinBox(), total - Coins(replies[4]) - pot);
    EXPECT_EQ(AwaitCelebration(*this), replies[4].won);
    EXPECT_EQ(Stars(), 14);
    EXPECT_EQ(TextOf("wonText"), "");
    PlayUntil([] { return CountOfShower() == 0; });
    EXPECT_EQ(WinBox(), total);
    PlayUntil([&] { return replies.Count() == 6 || CountOfShower() > 0; });
    EXPECT_EQ(replies.Count(), 6) << "the same coins are celebrated again";
}

TEST_F(SphinxRuleTest, StarsOpenThePotsThatPayWhatTheySayAndAResumeFindsThemOpen) {
    Start("allPots");
    PlayUntil([&] { return Stars() == 8; });
    EXPECT_EQ(replies.Count(), 3);
    EXPECT_EQ(OpenPots(), "11100");
    RestartAndResume();
    StepSeconds(0.7);
    EXPECT_EQ(OpenPots(), "11100");
    WaitIdle();
    EXPECT_EQ(OpenPots(), "00000");
    EXPECT_EQ(Stars(), 0);
    std::int64_t paid = 0;
    for (const Reply& reply : replies) paid += reply.record["TotalAdditionalPay"].AsInt64() - Coins(reply);
    EXPECT_EQ(Coins(replies[3]), 0);
    for (const JsonValue& sphinx : replies.Last().record["TransferSymbolsList"].Items())
        EXPECT_GT(sphinx["Value"].AsInt64(), 0) << "there is no pot left for a star";
    EXPECT_EQ(paid, (1 + 3 + 8 + 25 + 100) * replies[0].cost);
}

TEST_F(SphinxRuleTest, AScarabRunsAlongADoubledLineAndIsGoneWithTheNextSpin) {
    Start("wildLine");
    PlayUntil([] { return Child("linesVfxContainer")->ChildCount() > 0; });
    Machine()->ResultsRenderer()->OnNewSpin();
    StepSeconds(0.1);
    EXPECT_EQ(Child("linesVfxContainer")->ChildCount(), 0);
}

}
}
