#include "engine/animation/Skeleton.h"
#include "engine/core/text/Text.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

struct MooseMaxTroveTest : MachineFixture {
    static std::string TextOf(std::string_view path) { return Child(path)->Get<Label>()->Text(); }
    static std::string Ways() { return TextOf("freeGameWaysBadgeText"); }
    static std::string Analytics() { return Machine()->ActiveController()->ExtraAnalyticsParam(); }
    static List<Rules::Cell> Covered() { return StickyMap(Machine()->Reels()).Cells(); }
    static void Choose(int option) {
        Tap(Format("optionSelectorsButtons{0}/betButton", option - 1));
        StepSeconds(0.2);
    }
    // The cells of the moose (0) or the wilds (1) that a reply announces.
    static List<Rules::Cell> Announced(const Reply& reply, int part) {
        auto cells = Rules::CellText::Read(Text::Split(reply.record["EnhancedSpinSymbolLocations"].AsText(), ';')[part]);
        std::ranges::sort(cells);
        return cells;
    }
};

TEST_F(MooseMaxTroveTest, AnEnhancedSpinCostsMoreLaysTheAnnouncedCellsAndEndsWithAChangeOfBet) {
    Enter("MooseMaxTrove");
    PlayOutcome("lose");
    EXPECT_EQ(TextOf("optionCostText"), "EXTRA BET");
    for (const auto& [option, extra, cost, name] :
         {std::tuple{1, "500", 1500, "EXTRA_MOOSE"}, {2, "1,000", 2000, "WINNING_SPIN"}, {3, "1,500", 2500, "EXTRA_WILD"}}) {
        Choose(option);
        EXPECT_EQ(TextOf("optionCostText"), extra);
        const auto cells = option == 2 ? List<Rules::Cell>() : Announced(replies.Last(), option / 2);
        Ask("lose");
        Spin();
        EXPECT_EQ(Covered(), cells);
        PlayUntil([] { return !Machine()->IsSpinning(); });
        EXPECT_EQ(replies.Last().cost, cost);
        EXPECT_TRUE(option != 2 || replies.Last().won > 0);
        EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
        EXPECT_EQ(Analytics(), Format("EnhancedSpin:{0}", name));
        WaitIdle();
        StepSeconds(0.2);
    }
    ChangeBet(1);
    StepSeconds(0.2);
    EXPECT_EQ(TextOf("optionCostText"), "EXTRA BET");
    PlayOutcome("lose");
    EXPECT_EQ(replies.Last().cost, 2500);
    EXPECT_TRUE(Covered().IsEmpty());

    StepSeconds(0.2);
    Choose(2);
    Choose(2);
    EXPECT_EQ(Machine()->ActiveController()->AdditionalBetIndex(), 0);
}

TEST_F(MooseMaxTroveTest, TheAutoSpinAfterAFreeGameLaysTheCellsThatTheBackendPays) {
    Enter("MooseMaxTrove");
    Choose(3);
    Ask("nothingWon smallWin");
    StartAutoSpins(10);
    PlayUntil([&] { return replies.Count() == 3 && Machine()->IsShowingWinnings(); });
    EXPECT_EQ(Covered(), Announced(replies[1], 1));
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
}

TEST_F(MooseMaxTroveTest, TheFirstFreeSpinWaitsForTheEaglesMooseAndTheirRow) {
    Enter("MooseMaxTrove");
    Choose(1);
    Ask("eagleStart");
    Spin();
    PlayUntil([] { return !Machine()->IsSpinning(); });
    EXPECT_THAT(ShownFace(), testing::AllOf(replies[0].record["SlotFace"].AsText(), testing::HasSubstr("MMT_SE")));
    PlayUntil([] { return Child("reelSkeleton")->Get<Skeleton>()->AnimationName() == "Spin"; });
    StepSeconds(2.6);
    EXPECT_EQ(TextOf("winValueText"), "+10");
    EXPECT_EQ(TextOf("mooseCounter"), "0");
    ASSERT_TRUE(StepUntil([] { return Child("mooseWinSequence")->IsActive(); }));
    EXPECT_EQ(TextOf("mooseWinSequence/number"), "10");
    EXPECT_EQ(Ways(), "1,024 WAYS");
    EXPECT_EQ(replies.Count(), 1);

    RestartAndResume();
    EXPECT_EQ(Ways(), "3,125 WAYS");
    EXPECT_EQ(TextOf("mooseCounter"), "0");
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(TextOf("mooseCounter"), "10");
    EXPECT_EQ(TextOf("optionCostText"), "500");
}

TEST_F(MooseMaxTroveTest, LockedRowsPayNothingUntilTheMooseOpenThemAndAFullMeterGildsTheMoose) {
    Enter("MooseMaxTrove");
    Ask("fullMeter");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsHeld(); });
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    EXPECT_EQ(Ways(), "1,024 WAYS");
    PlayUntil([] { return !Machine()->IsHeld(); });
    EXPECT_EQ(Ways(), "7,776 WAYS");
    EXPECT_EQ(Analytics(), "UnlockedRows:6");
    EXPECT_EQ(TextOf("lastMark/count"), "30");
    PlayUntil([] { return IsShown("callOut/sign"); });
    EXPECT_EQ(TextOf("callOut/timesText"), "GOLDEN MOOSE!");
    PlayUntil([&] { return replies.Count() == 4 && Machine()->IsHeld(); });
    EXPECT_EQ(TextOf("lastMark/count"), "30+");
    EXPECT_THAT(ShownFace(), testing::HasSubstr("MMT_GM"));
    WaitIdle();

    replies.Clear();
    Ask("freeGames " + Text::Join(List<std::string>::Filled(8, "freeSpin"), " "));
    Spin();
    PlayUntil([&] { return replies.Count() == 9; });
    EXPECT_EQ(Ways(), "1,024 WAYS");
    EXPECT_EQ(TextOf("lastMark/count"), "30");
    std::string winners;
    for (int i = 1; i < replies.Count(); ++i)
        for (const JsonValue& pay : replies[i].record["SlotPayResultInfos"].Items()) winners += pay["WaysPositions"].AsText();
    EXPECT_THAT(winners, testing::AllOf(testing::HasSubstr("~2"), testing::Not(testing::ContainsRegex("~[01]"))));
}

TEST_F(MooseMaxTroveTest, OnceTheMeterIsFullNoMoreMooseCome) {
    Enter("MooseMaxTrove");
    Ask("freeGames " + Text::Join(List<std::string>::Filled(7, "moose"), " "));
    Spin();
    PlayUntil([&] { return replies.Count() == 8; });
    const JsonValue& last = replies.Last().record;
    EXPECT_GE(last["AccumulatedGoldenMooseCount"].AsInt(), 30);
    EXPECT_FALSE(last.Contains("MiniWindowWinInfo"));
    EXPECT_THAT(last["SlotFace"].AsText(), testing::Not(testing::HasSubstr("MMT_SE")));
}

}
}
