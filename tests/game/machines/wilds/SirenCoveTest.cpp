#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SirenCoveTest : WildMachineFixture {
    static List<std::string> Pearls() {
        List<std::string> amounts;
        for (const auto& mermaid : Machine()->GetSymbolViewsInResult("SCV_Mermaid"))
            if (const auto text = mermaid->OwnerSceneObject().Find("winText"); text->IsActive()) amounts.Add(text->Get<Label>()->Text());
        return amounts;
    }
    static std::string Mermaid() { return AnimationOf(Machine()->GetOffScreenAnimationSceneObject("SCV_Mermaid")); }
};

TEST_F(SirenCoveTest, TwoMermaidsEachHoldUpAThirdOfTheWinBeforeItIsCounted) {
    Enter("SirenCove");
    Ask("lastSpin");
    Spin();
    PlayUntilHeld();
    ASSERT_EQ(LastRecord()["MermaidMultiplier"].AsInt(), 3);
    const std::int64_t single = LastRecord()["MatchesWins"].AsInt64() / 3;
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "rw=" + ToText(2 * single));
    StepSeconds(0.9);
    EXPECT_EQ(Mermaid(), "Show");
    EXPECT_TRUE(Pearls().IsEmpty());
    StepSeconds(0.5);
    EXPECT_THAT(Pearls(), testing::ElementsAre(FormatCount(single), FormatCount(single)));
    const std::int64_t before = Machine()->ResultsRenderer()->WinMeter().Shown();
    StepSeconds(1.8);
    EXPECT_EQ(Mermaid(), "Hide");
    EXPECT_TRUE(Pearls().IsEmpty());
    EXPECT_FALSE(Machine()->IsShowingWinnings() || Machine()->SpinButton()->Interactable());
    ASSERT_TRUE(StepUntil([] { return Machine()->IsShowingWinnings(); }, 0.6));
    EXPECT_EQ(Mermaid(), "Win");
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), before + 2 * single) << "they have swum there";
}

TEST_F(SirenCoveTest, TheHintBesideTheFreeSpinsHasItsFullSize) {
    Enter("SirenCove");
    for (int game = 1; game <= 2; ++game) {
        Ask("freeGames");
        Spin();
        PlayUntil([] { return IsShown("hint"); });
        StepSeconds(0.5);
        EXPECT_FLOAT_EQ(Child("hint")->Scale().x, 1) << "in game " << game;
        WaitIdle();
        EXPECT_FALSE(IsShown("hint"));
    }
}

}
}
