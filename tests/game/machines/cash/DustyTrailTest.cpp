#include "engine/animation/Skeleton.h"
#include "engine/core/text/Text.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct DustyTrailTest : MachineFixture {
    static std::string Collected() { return Child("goldenSymbolCounterText")->Get<Label>()->Text(); }
    static std::string Cowboy() { return Child("cowboySkeleton")->Get<Skeleton>()->AnimationName(); }
    static Ref<SceneObject> Town() { return Machine()->OwnerSceneObject().Parent()->Parent()->Find("background/town"); }

    void Start(const char* outcome) { EnterAndSpin("DustyTrail", outcome); }
};

TEST_F(DustyTrailTest, TheCowboyLeavesTownForTheFreeGameAndTheBaseGameWaitsForHisReturn) {
    Start("threeGolden");
    PlayUntil([] { return Cowboy() == "Run"; });
    EXPECT_FALSE(Child("freeGamesSequenceView")->IsActive());
    StepSeconds(1.7);
    EXPECT_TRUE(Machine()->IsHeld());
    ASSERT_TRUE(StepUntil([] { return Child("freeGamesSequenceView")->IsActive(); }, 0.3));

    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_LT(Town()->LocalPosition().x, -20);
    RestartAndResume();
    StepSeconds(0.1);
    EXPECT_LT(Town()->LocalPosition().x, -20);
    EXPECT_EQ(Cowboy(), "Run");

    PlayUntil([&] { return replies.Count() == 3 && Machine()->IsHeld() && !Machine()->BottomBarView()->FreeGamesContainer()->IsActive(); });
    EXPECT_TRUE(Machine()->IsInFreeGame());
    EXPECT_EQ(Cowboy(), "Run");
    WaitIdle();
    EXPECT_FALSE(Machine()->IsInFreeGame());
    EXPECT_EQ(Cowboy(), "Idle");
    EXPECT_NEAR(Town()->LocalPosition().x, 0, 0.01);
    EXPECT_TRUE(IsInSync());
}

TEST_F(DustyTrailTest, EachGoldenCowboyThatLandsFliesToThePosterAndPaysItsReward) {
    Start("threeGolden");
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsHeld(); });
    EXPECT_EQ(ShownFace(), replies[1].record["SlotFace"].AsText());
    EXPECT_EQ(Machine()->ActiveController()->SlotFaceStr(), ShownFace());
    for (int landed = 0; landed < 3; ++landed) {
        StepSeconds(0.6);
        EXPECT_EQ(Collected(), ToText(landed));
        ASSERT_TRUE(StepUntil([&] { return Collected() == ToText(landed + 1); }, 1.05));
    }
    EXPECT_EQ(Child("rewardText")->Get<Label>()->Text(), FormatCount(replies[0].cost));
    EXPECT_EQ(replies[1].record["TotalAdditionalPay"].AsInt64(), 3 * replies[0].cost);
    WaitIdle();
    EXPECT_EQ(Machine()->FreeGameLogicController()->ExtraAnalyticsParam(), "golden_cowboys:3");
    EXPECT_FALSE(Child("counterContainer")->IsActive());
}

TEST_F(DustyTrailTest, ABoughtGameMultipliesTheRewardThatThePosterShows) {
    Enter("DustyTrail");
    const std::int64_t bet = Machine()->ActiveController()->PlayerBet();
    Buy(2);
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(Child("rewardText")->Get<Label>()->Text(), FormatCount(3 * bet));
    WaitIdle();
    std::int64_t rewards = 0;
    for (const Reply& reply : replies) rewards += reply.record["TotalAdditionalPay"].AsInt64();
    EXPECT_GT(rewards, 0);
    EXPECT_EQ(rewards, 3 * bet * replies.Last().record["NumberOfGoldenSymbols"].AsInt64());
}

TEST_F(DustyTrailTest, ASlowDeviceEntersAndLeavesTheFreeGameWithoutTheRide) {
    GameEngine::SetIsSdPerformance(true);
    Start("threeGolden");
    WaitIdle();
    EXPECT_NE(Cowboy(), "Run");
    EXPECT_EQ(replies.Count(), 3);
    EXPECT_FALSE(Child("counterContainer")->IsActive());
    GameEngine::SetIsSdPerformance(false);
}

TEST_F(DustyTrailTest, HeComesBackToTownOnADeviceThatHasBecomeSlowOnTheWay) {
    Start("threeGolden");
    PlayUntil([&] { return replies.Count() == 2; });
    GameEngine::SetIsSdPerformance(true);
    WaitIdle();
    GameEngine::SetIsSdPerformance(false);
    EXPECT_EQ(Cowboy(), "Idle");
    EXPECT_NEAR(Town()->LocalPosition().x, 0, 0.01);
}

}
}
