/*
 * Turns the wheel of the QuetzalStone machine and checks where it lands, what its middle wedge
 * shows and how the wilds reach the reels. TurnWheel stops when the win is highlighted, so that a
 * test can look at the wheel before the prize has been played out. The length of a turn is tested
 * on its own, without a machine.
 */
#include "game/machines/picks/QuetzalStone/QuetzalStoneSlotDataSTO.h"
#include "game/machines/picks/QuetzalStone/QuetzalStoneWheelView.h"
#include "tests/game/machines/picks/PickMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using QuetzalStone::QuetzalStoneWheelView;

struct QuetzalStoneTest : PickMachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("QuetzalStone");
    }

    static const QuetzalStone::QuetzalStoneWheelWedgeView& Middle() {
        return Child("wheelView")->Get<QuetzalStoneWheelView>()->MiddleWedge();
    }
    void TurnWheel(const char* outcome) {
        Ask(outcome);
        Spin();
        PlayUntil([] { return IsShown("wheelWinHighlighter"); });
    }
};

TEST(QuetzalStoneSteps, AShortTurnGetsAWholeRoundMore) {
    EXPECT_EQ(QuetzalStoneWheelView::StepsTo(12, 3, 5, 20), 11);
    // One less than above would make 10 steps, which is too short, so a round of 20 is added: 30.
    // In the same way 4 makes 3 + 20 = 23.
    EXPECT_EQ(QuetzalStoneWheelView::StepsTo(11, 3, 5, 20), 30);
    EXPECT_EQ(QuetzalStoneWheelView::StepsTo(4, 3, 5, 20), 23);
}

TEST_F(QuetzalStoneTest, TheWheelLandsOnRowTwelveAndThenItsWildsComeOneByOne) {
    TurnWheel("fourWilds");
    EXPECT_EQ(Middle().Row()->Rotation, 12);
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "ExtraWilds=4");
    List<Cell> cells = Rules::CellText::Read(Machine()->Data<QuetzalStoneSlotDataSTO>()->WildIndices);
    ASSERT_EQ(cells.Count(), 4);
    // The reply already contains the wilds and the reels do not, so the faces differ until the
    // last wild has come.
    EXPECT_NE(ShownFace(), LastFace());
    // The wilds come reel by reel. Within a reel the stable sort keeps the order of the reply.
    std::ranges::stable_sort(cells, {}, &Cell::col);
    for (const Cell cell : cells) {
        EXPECT_TRUE(Machine()->ActiveController()->IsWildSymbol({}, cell.col, cell.row));
        const auto isWild = [&] { return Machine()->Reels()[cell.col]->GetSymbolView(cell.row)->SymbolId() == "QS_Quetzal"; };
        // Checked before each wait: if all wilds came together, this would fail from the second
        // cell on.
        EXPECT_FALSE(isWild());
        ASSERT_TRUE(StepUntil(isWild, 1));
    }
    EXPECT_EQ(ShownFace(), LastFace());
    // After the last wild the spin goes on for more than 0.8 seconds but ends within 1.5.
    StepSeconds(0.8);
    EXPECT_TRUE(Machine()->IsSpinning());
    StepSeconds(0.7);
    EXPECT_FALSE(Machine()->IsSpinning());
}

TEST_F(QuetzalStoneTest, TurnAfterTurnTheMiddleWedgeShowsWhatIsPaid) {
    ChangeBet(1);
    for (int turn = 0; turn < 5; ++turn) {
        TurnWheel("credits");
        const JsonValue& record = replies.Last().record;
        EXPECT_EQ(Middle().Row()->Id, record["WheelWedgeVoId"].AsText());
        // The wheel may have made whole rounds, so only the rest counts: 720.005 degrees leave
        // 0.005, and 359.995 leave -0.005.
        EXPECT_NEAR(std::remainder(Middle().OwnerSceneObject().Rotation(), 360), 0, 0.01);
        EXPECT_EQ(Middle().OwnerSceneObject().Find("creditsAmountText")->Get<Label>()->Text(),
                  FormatCount(record["TotalAdditionalPay"].AsInt64(), {CountForm::Short}));
        WaitIdle();
    }
    PlayOutcome("lose");
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "N");
}

TEST_F(QuetzalStoneTest, AnUnknownWedgeIsSkippedAndItsPrizeStaysPaid) {
    Ask("credits");
    Spin();
    // The id is exchanged as soon as the reply is in, before the wheel looks for its wedge. The
    // pay in the reply stays as it was.
    Forge(AwaitReply<QuetzalStoneSlotDataSTO>()).WheelWedgeVoId = "Nowhere";
    WaitIdle();
    ExpectError("The wheel has no wedge");
    EXPECT_TRUE(IsInSync());
}

}
}
