#include "game/hud/rewards/Payout.h"

#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "game/hud/doobers/DooberSequenceView.h"
#include "game/hud/rewards/RewardStripView.h"
#include "tests/game/hud/HudTest.h"

namespace Com::Velquor::Corvane {
namespace {

using PayoutTest = HudTest;

TEST_F(PayoutTest, RewardsAreStoredAtOnceAndShownWhenTheCoinsLand) {
    Payout payout(RewardStripView::Parse("Coins~3000&Gems~2&Unheard~1&Coins~2000"));
    EXPECT_EQ(std::tuple(Stats()->RegularCurrency(), Stats()->PremiumCurrency(), payout.Rewards().Count()), std::tuple(6000, 2, 3));
    StepSeconds(3);
    EXPECT_EQ(ShownCoins(), 1000);

    bool hasLanded = false;
    payout.Fly({this, [&] { hasLanded = true; }});
    StepSeconds(0.8);
    EXPECT_EQ(ShownCoins(), 1000);
    EXPECT_TRUE(StepUntil([&] { return hasLanded; }, 4));
    EXPECT_EQ(ShownCoins(), 6000);
}

TEST_F(PayoutTest, GemsCountWhenTheyLand) {
    Payout(RewardStripView::Parse("Gems~2")).Fly();
    StepSeconds(0.7);
    EXPECT_EQ(TextOf("gems/label"), "0");
    StepSeconds(0.2);
    EXPECT_EQ(TextOf("gems/label"), "2");
}

TEST_F(PayoutTest, OneThatIsDroppedThawsTheCounterWhateverFlewMeanwhile) {
    Payout(RewardStripView::Parse("Coins~500")).Fly();
    Step(5);
    std::optional<Payout> forgotten(RewardStripView::Parse("Coins~20"));
    StepSeconds(5);
    EXPECT_EQ(ShownCoins(), 1500) << "the others are yet to be shown";
    forgotten.reset();
    StepSeconds(1);
    EXPECT_EQ(ShownCoins(), 1520);
}

TEST_F(PayoutTest, TwoFlightsInARowShowNothingThatIsYetToCome) {
    Payout(RewardStripView::Parse("Coins~500")).Fly();
    StepSeconds(0.6);
    Payout(RewardStripView::Parse("Coins~300")).Fly();
    StepSeconds(0.8);
    const Payout wheel(RewardStripView::Parse("Coins~20"));
    StepSeconds(5);
    EXPECT_EQ(ShownCoins(), 1800);
}

TEST_F(PayoutTest, CoinsSetOffUnderTheFingerThatHasTakenThem) {
    const Vec2 button{0.8f * float(Screen::Width()), 0.3f * float(Screen::Height())};
    const auto setOff = [] {
        Payout(RewardStripView::Parse("Coins~500")).Fly();
        const Vec2 start = Scene::Root().GetInChildren<DooberSequenceView>()->OwnerSceneObject().WorldPosition();
        StepSeconds(5);
        return Screen::FromWorld(start);
    };
    Input::PressPointer(button), Step(2), Input::ReleasePointer(button);
    StepSeconds(1);
    EXPECT_LT((setOff() - button).Length(), 0.1f);
    EXPECT_LT((setOff() - Screen::Size() / 2).Length(), 0.1f) << "this one comes by itself";
}

TEST_F(PayoutTest, AStripShowsTheKnownItemsWithinItsWidth) {
    const auto strip = Instantiate(R"({"base": "rewardStrip", "size": [316, 200], "maxTiles": 3})")->Get<RewardStripView>();
    strip->Populate("XP~1");
    strip->Populate("Coins~1500&Unheard~1&Gems~2&Rose~3&XP~4");
    const auto texts = strip->OwnerSceneObject().GetAllInChildren<Label>().Select([](const Ref<Label>& label) { return label->Text(); });
    EXPECT_THAT(texts, testing::ElementsAre("1.5K", "2", "3"));
    EXPECT_FLOAT_EQ(strip->OwnerSceneObject().Find("tilesContainer")->Scale().x, 0.5f);
}

}
}
