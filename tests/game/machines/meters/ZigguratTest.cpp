/*
 * Checks the gems and columns of the Ziggurat machine: the third gem on a reel raises a wild
 * column, which then stands as long as gems are left to pay for its spins. The tests write both as
 * one text, such as "300W----", with three digits for the gems and five signs for the reels. They
 * compare the face on screen and the controller's face with the reply, because a column changes
 * what a reel shows. Further tests cover changes of bet, restarts, auto spins and free games.
 */
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct ZigguratTest : MachineFixture {
    // The numbers of lit gems above the first, third and fifth reel.
    static std::string Gems() {
        std::string gems;
        for (int i = 0; i < 3; ++i) gems += ToText(Child("gemsViews" + ToText(i) + "/gems")->Get<Meter>()->LitLamps());
        return gems;
    }
    static std::string Columns() {
        std::string columns;
        // A reel counts as a column as soon as anything covers it, whatever symbols lie behind.
        for (const auto& reel : Machine()->Reels()) columns += reel->Covers().IsEmpty() ? '-' : 'W';
        return columns;
    }
    std::string Face() const { return replies.Last().record["SlotFace"].AsText(); }
    static std::string CountedFace() { return Machine()->ActiveController()->SlotFaceStr(); }
    void SpinAndRest() {
        Spin();
        WaitIdle();
    }
};

TEST_F(ZigguratTest, TheThirdGemRaisesAColumnThatStandsForThreeMoreSpins) {
    Enter("Ziggurat");
    Ask("column");
    SpinAndRest();
    EXPECT_EQ(Gems() + Columns(), "200-----");

    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsHeld(); }));
    // The result is known but still held, so the third gem and its column mustn't be seen yet.
    // Both appear together when the hold ends.
    StepSeconds(0.5);
    EXPECT_EQ(Gems() + Columns(), "200-----");
    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }));
    EXPECT_EQ(Gems() + Columns(), "300W----");
    WaitIdle();
    EXPECT_EQ(ShownFace(), Face());
    EXPECT_EQ(CountedFace(), Face());

    int spins = 0;
    // Each spin takes a gem when it starts, so 3 becomes 2 at once, and a gem that lands puts it
    // back to 3. The loop therefore runs for at least three spins and ends with no gems left. The
    // column still stands then, and the spin after the loop removes it.
    for (char gems = '3'; gems > '0'; gems = Gems()[0], ++spins) {
        Spin();
        EXPECT_EQ(Gems()[0], gems - 1);
        EXPECT_EQ(Columns(), "W----");
        WaitIdle(); // each gem that lands on its reel keeps the column a spin longer
        EXPECT_EQ(ShownFace(), Face());
    }
    EXPECT_GE(spins, 3);
    Spin();
    EXPECT_EQ(Columns(), "-----");
    WaitIdle();
    EXPECT_EQ(CountedFace(), Face());
}

TEST_F(ZigguratTest, TheGemThatMayRaiseTheLastColumnIsWaitedForAndTheColumnCalledOutBeforeItsWin) {
    Enter("Ziggurat");
    Ask("sunrise");
    Spin();
    // Extra spin time on the fifth reel shows that it is waited for. The columns on the first and
    // third reels must already stand, as only the last one is missing.
    PlayUntil([&] { return replies.Count() == 6 && Machine()->ExtendedReelSpinTimesArr().At(4) > 0; });
    EXPECT_EQ(Columns(), "W-W--");
    PlayUntil([] { return bool(ScriptPlayer::FindShown("allColumnsSign")); });
    EXPECT_EQ(Columns(), "W-W-W");
    EXPECT_FALSE(Machine()->IsShowingWinnings());
}

TEST_F(ZigguratTest, ATowerInAColumnIsSeenAndCountsTowardFreeSpins) {
    Enter("Ziggurat");
    Ask("towerInColumn");
    SpinAndRest();
    SpinAndRest();
    Spin();
    PlayUntil([] { return Machine()->IsShowingWinnings(); });
    EXPECT_EQ(Columns(), "W----");
    // The face has one part for each reel, and every part must hold a tower, including the reel
    // behind the column.
    EXPECT_THAT(Text::Split(Face(), '&'), testing::Each(testing::HasSubstr("ZG_Bonus")));
    EXPECT_EQ(ShownFace(), Face());
    EXPECT_EQ(CountedFace(), Face());
    EXPECT_EQ(Machine()->ActiveController()->NumberOfScattersInLastSpin(0), 1);
    WaitIdle();
    EXPECT_EQ(ShownFace(), replies[2].record["SlotFace"].AsText());
}

TEST_F(ZigguratTest, ATapThatSkipsTheWinOfANewGemStartsNoSpin) {
    Enter("Ziggurat");
    Ask("column");
    SpinAndRest();
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsShowingWinnings(); }));
    ScriptPlayer().TapAgain();
    WaitIdle();
    // Two spins were started on purpose, so a third reply would mean that the tap had started
    // another.
    EXPECT_EQ(replies.Count(), 2);
}

TEST_F(ZigguratTest, AnExtraSpinIsAnnouncedAsOne) {
    Enter("Ziggurat");
    Ask("freeGames freeExtra");
    Spin();
    const std::string caption = "additionalFreeSpinsSequenceView/message/window/caption";
    PlayUntil([&] { return bool(ScriptPlayer::FindShown(caption)); });
    EXPECT_EQ(ScriptPlayer::FindShown(caption)->Get<Label>()->Text(), "EXTRA SPIN");
}

TEST_F(ZigguratTest, EachBetHasItsOwnGemsAndColumnsAlsoAfterARestart) {
    Enter("Ziggurat");
    Ask("column");
    SpinAndRest();
    SpinAndRest();
    ChangeBet(1);
    EXPECT_EQ(Gems() + Columns(), "000-----");
    ChangeBet(-1);
    EXPECT_EQ(Gems() + Columns(), "300W----");
    Restart();
    Enter("Ziggurat");
    EXPECT_EQ(Gems() + Columns(), "300W----");
}

TEST_F(ZigguratTest, AColumnStandsInTheAutoSpinThatFollowsAFreeGame) {
    Enter("Ziggurat");
    Ask("column");
    SpinAndRest();
    SpinAndRest();
    LiveSession().scripts.Clear();
    Ask("freeGames");
    StartAutoSpins(5);
    // More than three replies in the standard game mean that the free game is over and the auto
    // spins have gone on.
    PlayUntil([&] { return replies.Count() > 3 && Machine()->IsInStandardGame() && Machine()->IsSpinning(); });
    // Index 2 is the spin that won the free game. The next paid spin takes one gem from the count
    // it left, for example 3 becomes 2, and the column must still stand.
    const int gemsBefore = replies[2].record["GemsStateMap"][0]["Counters"][0].AsInt();
    EXPECT_EQ(Gems()[0] - '0', gemsBefore - 1);
    EXPECT_EQ(Columns()[0], 'W');
}

TEST_F(ZigguratTest, AfterAFreeGameTheStripGoesOnBehindAColumn) {
    Enter("Ziggurat");
    Ask("column");
    SpinAndRest();
    SpinAndRest();
    LiveSession().scripts.Clear();
    Ask("freeGames");
    SpinAndRest();
    ASSERT_EQ(Columns()[0], 'W');
    // The column is a cover over the reel. The symbols behind it have to be ordinary ones, because
    // they come into sight when it sinks.
    for (const auto& symbol : Machine()->Reels().First()->CurrentDisplayedSymbolsList())
        EXPECT_NE(symbol->SymbolId(), "ZG_WildReel") << "would be left when the column sinks";
}

TEST_F(ZigguratTest, AFreeGameCollectsAnewAndKeepsItsColumns) {
    Enter("Ziggurat");
    Ask("column");
    SpinAndRest();
    Ask("freeColumn");
    LiveSession().scripts.Clear();
    Spin();
    PlayUntil([&] { return replies.Count() == 3; });
    // The free game starts without the gems of the paid spins, so no column may stand at its
    // beginning.
    EXPECT_EQ(Columns(), "-----");
    PlayUntil([&] { return replies.Count() == 5 && Machine()->IsShowingWinnings(); });
    EXPECT_EQ(Columns()[0], 'W');
    RestartAndResume();
    EXPECT_EQ(Columns()[0], 'W');
    PlayUntil([&] { return replies.Count() == 6 && Machine()->IsShowingWinnings(); });
    EXPECT_EQ(Columns()[0], 'W');
    // In the free game a spin takes no gem away, so the count is still 3 one spin after the column
    // was raised.
    EXPECT_EQ(Gems()[0], '3');
    EXPECT_EQ(ShownFace(), Face());
    WaitIdle();
    // The paid game gets its own state back: the 2 gems that the first spin had left, and no
    // column.
    EXPECT_EQ(Gems()[0], '2');
    EXPECT_EQ(Columns()[0], '-');
}

}
}
