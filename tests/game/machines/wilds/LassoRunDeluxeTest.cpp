#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct LassoRunDeluxeTest : MachineFixture {
    static List<Cell> Held() { return StickyMap(Machine()->Reels()).Cells(); }

    List<Cell> Listed(int reply, const List<std::string>& fields) const {
        List<Cell> cells;
        for (const std::string& field : fields) cells.AddRange(Rules::CellText::Read(replies[reply].record[field].AsText()));
        cells.Sort([](Cell a, Cell b) { return a < b; });
        return cells;
    }
};

TEST_F(LassoRunDeluxeTest, ABoughtWildFeatureIsChargedOnceShootsItsOrbsInTurnAndLeavesTheNextSpinToBePaid) {
    Enter("LassoRunDeluxe");
    Buy(2);
    ASSERT_TRUE(StepUntil([] { return Held().Count() == 1; }));
    StepSeconds(0.8);
    EXPECT_EQ(Held().Count(), 1);
    StepSeconds(2.4);
    EXPECT_EQ(Held(), Listed(1, {"HeldWildsLocations"}));
    EXPECT_TRUE(Machine()->Reels()[0]->IsSpinning() && !Machine()->IsResultReceived());

    ASSERT_TRUE(StepUntil([] { return Machine()->CurrentMachineState() == BaseSlotsMachineView::MachineState::Idle; }));
    EXPECT_FALSE(Machine()->InfoButton()->Interactable() || Machine()->HyperBonusButton()->IsActiveAndEnabled());
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 4 && Machine()->IsAtRest(); })) << "the respins need no tap";
    const std::int64_t won = replies[3].record["WildFeatureWin"].AsInt64();
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - replies[0].cost + won);
    EXPECT_THAT(Child("featureEndSequence/secondText")->Get<Label>()->Text(), testing::HasSubstr(FormatCount(won)));
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), won);

    const std::int64_t before = Stats()->RegularCurrency();
    PlayOutcome("lose");
    EXPECT_EQ(Stats()->RegularCurrency(), before - Machine()->ActiveController()->PendingPlayerBet());
    EXPECT_TRUE(Held().IsEmpty());
}

TEST_F(LassoRunDeluxeTest, TheWinMeterAddsUpWhatTheWildFeatureWins) {
    Enter("LassoRunDeluxe");
    Ask("fewWilds");
    Spin();
    const auto won = [&] { return replies.Last().record["WildFeatureWin"].AsInt64(); };
    const auto meter = [] { return Machine()->ResultsRenderer()->WinMeter().Shown(); };
    for (int spin = 1; spin <= 3; ++spin) {
        SCOPED_TRACE(spin);
        const std::int64_t before = spin == 1 ? 0 : won();
        ASSERT_TRUE(StepUntil([&] { return replies.Count() == spin; }));
        std::int64_t least = before;
        ASSERT_TRUE(StepUntil([&] {
            least = std::min(least, meter());
            return Child(spin < 3 ? "additionalRespinSequence" : "featureEndSequence")->IsActiveInHierarchy();
        }));
        EXPECT_EQ(least, before);
        EXPECT_EQ(meter(), won());
    }
    ASSERT_GT(won(), replies.Last().won) << "else this shows nothing";
    WaitIdle();
    EXPECT_EQ(meter(), won());
}

TEST_F(LassoRunDeluxeTest, GoldOrbsAreHeldAlsoOverAResumeButNotThoseOfTheLastRespin) {
    Enter("LassoRunDeluxe");
    Ask("goldOrbs");
    Spin();
    PlayUntil([&] { return replies.Count() == 2; });
    RestartAndResume();
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 3 && Machine()->IsAtRest(); }));
    EXPECT_EQ(Held().Count(), 5);
    EXPECT_EQ(Held(), Listed(1, {"HeldWildsLocations", "GoldOrbsLocations"}));
    EXPECT_TRUE(IsInSync());
}

TEST_F(LassoRunDeluxeTest, ScattersThatWinSpinsStayAsWilds) {
    Enter("LassoRunDeluxe");
    Ask("lastSpin");
    Spin();
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(Held().Count(), 3);
    EXPECT_EQ(Held(), Listed(0, {"ScatterLocations"}));
    PlayUntil([&] { return replies.Count() == 4; });
    EXPECT_EQ(Held().Count(), 5);
}

}
}
