#include "engine/render/Sprite.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct LagoonSandsTest : WildMachineFixture {
    static std::string Chalkboard() { return Child("chalkboardImage")->Get<Image>()->ShownSprite()->Name(); }
    static int Ticked() {
        int count = 0;
        for (int slot = 0; slot < 8; ++slot) count += Child(Format("progressSymbolsTransform{0}", slot))->FindChild("used")->IsActive();
        return count;
    }
};

TEST_F(LagoonSandsTest, AWildRisesRowByRowBeforeTheWinIsShown) {
    Enter("LagoonSands");
    Ask("fullReel");
    Spin();
    PlayUntilHeld();
    EXPECT_EQ(Covered(), Listed("TransformedWildMap"));
    const auto reel = Machine()->Reels()[2];
    for (const int rising : {2, 1, 0}) {
        StepSeconds(0.3);
        for (int row = 0; row < 3; ++row) EXPECT_EQ(reel->GetSymbolView(row)->IsAnimating(), row == rising) << rising;
        EXPECT_EQ(reel->OwnerSceneObject().Find("iceCubesSymbolsContainer")->GetAllInChildren<BaseReelSymbolComponent>().Count(), 1);
        StepSeconds(0.3);
    }
    EXPECT_TRUE(Machine()->IsHeld());
    StepSeconds(0.4);
    EXPECT_TRUE(Machine()->IsShowingWinnings());
    EXPECT_EQ(Machine()->ActiveController()->NumberOfScattersInLastSpin(2), 1) << "three wilds on one reel";
}

TEST_F(LagoonSandsTest, EachBetGoesThroughItsFruitsAndTheLastStartsThemAgain) {
    Enter("LagoonSands");
    const auto base = Machine()->BaseGameLogicController();
    const auto free = Machine()->FreeGameLogicController();
    Ask("nothingWon");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsInFreeGame(); }));
    EXPECT_GE(base->NumberOfScattersInAllReels(), 4);
    EXPECT_EQ(base->ExtraAnalyticsParam(), "Trigger:LGS_Cherry");
    WaitIdle();
    EXPECT_EQ(free->ExtraAnalyticsParam(), "Progress:LGS_Cherry; Trigger:LGS_Lemon");
    for (const auto& [step, fruit, ticked] : {std::tuple{1, "LGS_CherryImage", 0}, {-1, "LGS_LemonImage", 1}}) {
        ChangeBet(step);
        WaitIdle();
        EXPECT_EQ(Chalkboard(), fruit);
        EXPECT_EQ(Ticked(), ticked);
    }

    for (int game = 1; game < 7; ++game) PlayOutcome("nothingWon");
    EXPECT_EQ(Ticked(), 7);
    replies.Clear();
    PlayOutcome("nothingWon");
    EXPECT_EQ(replies.First().record["NumberOfFreeSpins"].AsInt(), 20);
    EXPECT_EQ(free->ExtraAnalyticsParam(), "Progress:All; Trigger:LGS_Cherry");
    EXPECT_EQ(Ticked(), 0);
}

}
}
