#include "engine/animation/Skeleton.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

struct ValorShrineTest : WildMachineFixture {
    static std::string Playing(std::string_view path) { return Child(path)->Get<Skeleton>()->AnimationName(); }
    static std::string Level() {
        return Format("{0}, {1}, {2}", Child("linesBadgeText")->Get<Label>()->Text(), Playing("hyperBetBlockerSkeleton"),
                      Playing("multiplierSkeleton"));
    }
    static List<Cell> Expanded() { return StickyMap(Machine()->Reels()).Cells(); }
};

TEST_F(ValorShrineTest, TheHyperBetUncoversTheSixthReelAndThenAddsAMultiplier) {
    Enter("ValorShrine");
    EXPECT_EQ(Level(), "10 LINES, Alive_1, Inactive_1");
    EXPECT_EQ(Machine()->ResultsRenderer()->CurrentReels().Count(), 5);
    PlayOutcome("win win niceWin niceWin");
    for (const Reply& reply : replies)
        for (const JsonValue& pay : reply.record["SlotPayResultInfos"].Items()) {
            const auto line = GameEngine::GetVO<SlotLineVO>(pay["LineVOId"].AsText());
            EXPECT_LE(line->LineNumber, 10);
            EXPECT_EQ(line->Reels.Count(), 5);
        }

    Tap("symbolSelectorView/upButton");
    EXPECT_EQ(Level(), "20 LINES, Empty, Inactive_1");
    EXPECT_EQ(Machine()->ResultsRenderer()->CurrentReels().Count(), 6);
    Tap("symbolSelectorView/upButton");
    EXPECT_EQ(Level(), "20 LINES, Empty, X_Alive");
    PlayOutcome("multiplied");
    const int multiplier = replies.Last().record["HyperBetMultiplier"].AsInt();
    EXPECT_GE(multiplier, 2);
    EXPECT_EQ(replies.Last().cost, 5 * replies.First().cost);
    EXPECT_EQ(Child("multiplierSkeleton")->Get<Skeleton>()->Skin(), Format("X{0}", multiplier));
    EXPECT_EQ(Playing("multiplierSkeleton"), "X_Win");
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), Format("HYPERBET_LEVEL=2,HYPERBET_MULTIPLIER={0}", multiplier));
    Tap("symbolSelectorView/downButton");
    EXPECT_EQ(Child("multiplierSkeleton")->Get<Skeleton>()->Skin(), "X1") << "it promises nothing";
}

TEST_F(ValorShrineTest, TheDrawnSymbolFillsItsReelsCellByCellBeforeItPaysOnEveryLine) {
    Enter("ValorShrine");
    SetSideBet(2);
    Ask("dragons");
    Spin();
    PlayUntil([] { return Child("lotterySequence")->IsActive(); });
    EXPECT_EQ(Machine()->BaseGameLogicController()->NumberOfScattersInAllReels(), 3);
    StepSeconds(4);
    EXPECT_FALSE(Child("lotterySequence/symbolImage")->IsActive());
    StepSeconds(0.2);
    EXPECT_TRUE(Child("lotterySequence/symbolImage")->IsActive());

    PlayUntil([] { return Machine()->IsHeld(); });
    const List<Cell> dragons = Machine()->ActiveController()->CellsShowing("VS_Dragon");
    ASSERT_EQ(dragons.Count(), 3);
    StepSeconds(0.3);
    EXPECT_THAT(Expanded(), testing::ElementsAre(Cell{dragons[0].col, 0}, Cell{dragons[0].col, 1}));
    StepSeconds(1.8);
    EXPECT_EQ(Expanded().Count(), 9);
    EXPECT_TRUE(Machine()->IsHeld());
    StepSeconds(0.3);
    EXPECT_FALSE(Machine()->IsHeld());
    const JsonValue record = replies[1].record;
    EXPECT_EQ(record["TotalAdditionalPay"].AsInt64(), 80 * 20 * record["HyperBetMultiplier"].AsInt() * record["BetMultiplier"].AsInt64());

    PlayUntil([&] { return replies.Count() == 3 && Machine()->IsShowingWinnings(); });
    EXPECT_TRUE(Expanded().IsEmpty());
    RestartAndResume();
    EXPECT_THAT(Level(), testing::StartsWith("20 LINES, Empty, X_"));
    EXPECT_TRUE(Child("expandingSymbolImage")->IsActiveInHierarchy());
    WaitIdle();
    EXPECT_FALSE(Child("expandingSymbolContainer")->IsActive());
}

}
}
