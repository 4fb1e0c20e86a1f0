#include "engine/animation/Animator.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct IslandMythTest : WildMachineFixture {
    static std::string Wilds() { return Rules::CellText::Write(Covered()); }
    static std::string WildAt(Cell cell) { return StickyMap(Machine()->Reels()).At(cell)->SymbolId(); }
};

TEST_F(IslandMythTest, ABarWalksFromTheTopRowOutOfTheBottomOneAndTheResultWaitsForEachStep) {
    Enter("IslandMyth");
    PlayOutcome("shortBar");
    EXPECT_EQ(Wilds(), "3~0&4~0");

    Ask("longBar");
    Spin();
    StepSeconds(0.5);
    EXPECT_EQ(Wilds(), "3~1&4~1");
    EXPECT_EQ(replies.Count(), 2);
    EXPECT_FALSE(Machine()->IsResultReceived());
    EXPECT_TRUE(IsHeard("IslandMythSteps"));
    StepSeconds(0.35);
    EXPECT_EQ(Wilds(), "1~0&2~0&3~0&3~1&4~0&4~1");
    EXPECT_TRUE(IsHeard("IslandMythEruption"));
    const StickyMap wilds(Machine()->Reels());
    EXPECT_GT(wilds.At({3, 0})->OwnerSceneObject().SiblingIndex(), wilds.At({3, 1})->OwnerSceneObject().SiblingIndex());
    PlayUntil([] { return IsHeard("IslandMythChant"); });
    WaitIdle();

    PlayOutcome("noBar noBar noBar noBar");
    EXPECT_EQ(Wilds(), "1~4&2~4&3~4&3~5&4~4&4~5");
    PlayOutcome("noBar");
    EXPECT_EQ(Wilds(), "1~5&2~5&3~5&4~5");
    PlayOutcome("shortBar");
    EXPECT_EQ(Wilds(), "3~0&4~0");
    EXPECT_TRUE(IsInSync());
}

TEST_F(IslandMythTest, EachBetAndLevelKeepsItsOwnBarsWhichMultiplyALineOnce) {
    Enter("IslandMyth");
    PlayOutcome("shortBar");
    Tap("betSelectorsButtons3/betButton");
    EXPECT_EQ(Wilds(), "");
    PlayOutcome("longBar");
    EXPECT_EQ(replies[1].cost, 4 * replies[0].cost);
    EXPECT_EQ(WildAt({1, 0}), "IM_Wild5X");
    const List<JsonValue>& wins = LastRecord()["SlotPayResultInfos"].Items();
    EXPECT_FALSE(wins.IsEmpty());
    for (const JsonValue& win : wins) EXPECT_EQ(win["Multiplier"].AsInt(), win["WinningSymbolsIds"].Items().Contains("IM_WR_X") ? 5 : 1);

    ChangeBet(1);
    EXPECT_EQ(Wilds(), "");
    ChangeBet(-1);
    EXPECT_EQ(Wilds(), "1~0&2~0&3~0&4~0");
    Tap("betSelectorsButtons0/betButton");
    EXPECT_EQ(Wilds(), "3~0&4~0");
    EXPECT_EQ(WildAt({3, 0}), "IM_Wild1X");
}

TEST_F(IslandMythTest, TheBarsWaitOutAFreeGameWhoseWildsStickAlsoOverARestart) {
    Enter("IslandMyth");
    SetSideBet(1);
    Ask("lastSpin");
    Spin();
    PlayUntil([] { return IsShown("freeGamesSequenceView/message/window"); });
    EXPECT_EQ(Wilds(), "");
    EXPECT_FALSE(Child("symbolSelectorView")->IsActive());
    PlayUntil([&] { return replies.Count() == 2 && !Machine()->IsSpinning(); });
    const List<Cell> stuck = Listed("StuckWilds");
    ASSERT_EQ(stuck.Count(), 3);
    EXPECT_EQ(Covered(), stuck);

    RestartAndResume();
    for (const Cell cell : stuck) EXPECT_EQ(WildAt(cell), "IM_Wild2X");
    EXPECT_FALSE(Child("symbolSelectorView")->IsActive());
    PlayUntil([] { return IsHeard("IslandMythCatch"); });
    WaitIdle();
    EXPECT_EQ(Wilds(), "3~0&4~0");
    EXPECT_TRUE(Child("symbolSelectorView")->IsActive());
    EXPECT_TRUE(IsInSync());
}

TEST_F(IslandMythTest, TheLastFreeSpinThrowsWildsThatMakeRowsWholeAndFallOneByOne) {
    const auto flying = [] {
        return StickyMap(Machine()->Reels()).Cells().Count([](Cell cell) {
            return StickyMap(Machine()->Reels()).At(cell)->OwnerSceneObject().Get<Animator>()->GetBool("IsFlying");
        });
    };
    Enter("IslandMyth");
    Ask("lastSpin");
    Spin();
    PlayUntil([&] { return replies.Count() == 3 && Machine()->IsShowingWinnings(); });
    const int before = Covered().Count();
    EXPECT_FALSE(IsHeard("IslandMythFury")) << "the hook has put it off";
    PlayUntil([] { return IsHeard("IslandMythFury"); });
    const List<Cell> stuck = Listed("StuckWilds");
    EXPECT_GE(stuck.Count(), before + 4);
    EXPECT_EQ(flying(), stuck.Count() - before);
    EXPECT_TRUE(List<int>({0, 1, 2, 3, 4, 5}).Any([&](int row) { return stuck.Count([&](Cell cell) { return cell.row == row; }) == 4; }));
    PlayUntil([] { return Machine()->IsShowingWinnings(); });
    EXPECT_EQ(flying(), 0);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(IslandMythTest, AScatterUnderAWildCountsAndCelebratesWhileLinesSeeTheWild) {
    Enter("IslandMyth");
    PlayOutcome("longBar");
    const auto logic = Machine()->ActiveController();
    const auto reel = Machine()->Reels()[2];
    const ReelStrip strip = logic->CurrentReelsSymbols()[2];
    List<int> stops = logic->CurrentSpinData()->ResultIndices;
    stops[2] = strip.FindIndex([](const auto& symbol) { return symbol->Id() == "IM_Volcano"; });
    logic->PopulateNewSpinIndices(stops);
    reel->SetReelDisplayedSymbols(stops[2], strip);

    EXPECT_EQ(logic->GetCurrentResultSymbol(2, 0)->Id(), "IM_WR_X");
    EXPECT_EQ(logic->GetCurrentResultSymbol(2, 0, true)->Id(), "IM_Volcano");
    reel->GetSymbolView(0)->ToggleAnimation(true);
    EXPECT_TRUE(reel->CurrentResultSymbols()[0]->IsAnimating());
}

}
}
