/*
 * Drives the client through the picks and free games of the TaikoMax machine and compares the
 * screen with the server's replies. A test asks for an outcome and spins; some then forge the
 * reply before a tile is tapped, so that the order of the medals is known. Free games halt until
 * Choose has confirmed a mode. The replies gathered so far are the measure for rows, faces and
 * money.
 */
#include "engine/core/text/Text.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/picks/TaikoMax/TaikoMaxMachineView.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "tests/game/machines/picks/PickMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct TaikoMaxTest : PickMachineFixture {
    static constexpr int GoldSlot = 2;

    void SetUp() override {
        MachineFixture::SetUp();
        Enter("TaikoMax");
    }

    // Reads place 4 first and place 0 last; GoldSlot 2 is the middle from either end.
    static List<std::string> AmountsOn(const char* row) {
        List<std::string> amounts;
        for (int place = 4; place >= 0; --place) amounts.Add(TextOf(Format("{0}/progressiveValueText{1}", row, place)));
        return amounts;
    }

    // Taps one mode card per digit, in order, and then confirms. The last card tapped counts: "21"
    // gives the rows of mode 1, not of mode 2.
    void Choose(std::string_view modes) {
        Play("wait for freeGameSelectionView/continueButton \n wait 500ms");
        for (const char mode : modes) Tap(Format("modeCards{0}/button", mode - '0'));
        Tap("freeGameSelectionView/continueButton");
    }
    // The spin that wins the free games has a reply of its own, so the third free spin is the
    // fourth reply.
    void AwaitFreeSpins(int count) { AwaitResultsOf(count + 1); }
    static int RowsInView() {
        return Machine()->Reels().Last()->IsActiveAndEnabled() ? Machine()->Reels().Last()->NumberOfDisplayedSymbols() : 0;
    }
};

TEST_F(TaikoMaxTest, NoReelIsAwaitedLongerOnceTheThirdGateHasLanded) {
    Ask("freeGames");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsResultReceived(); }));
    const int extra = Machine()->ExtendedReelSpinTimesArr()[2];
    EXPECT_GT(extra, 0);
    // Reels 3 to 5 share one extra time: the wait begins with the third reel and does not grow for
    // the fourth and fifth.
    EXPECT_EQ(Machine()->ExtendedReelSpinTimesArr(), (List<int>{0, 0, extra, extra, extra}));
}

TEST_F(TaikoMaxTest, ThePickCountsItsMedalsAndNamesTheBestJackpotThatIsNear) {
    Ask("gold");
    Spin();
    // The forged order fixes each message. After Gold, Silver, Silver one more Silver would win;
    // Max changes nothing; the second Gold puts Gold near too, and it outranks Silver; the third
    // Gold wins.
    Forge(AwaitReply<TaikoMaxSlotDataSTO>()).JackpotRevealArray = {"Gold", "Silver", "Silver", "Max", "Gold", "Gold"};
    Play("wait for tile0 \n wait 1s");
    const char* words[] = {"KEEP PICKING!",         "KEEP PICKING!",       "ONE MORE SILVER WINS!",
                           "ONE MORE SILVER WINS!", "ONE MORE GOLD WINS!", "GOLD JACKPOT"};
    for (int pick = 0; pick < 6; ++pick) {
        const std::string before = TextOf("featureView/secondaryText");
        Tap(Format("tile{0}", pick));
        EXPECT_EQ(TextOf("featureView/secondaryText"), before) << "the tile is still shut";
        StepSeconds(0.5);
        EXPECT_EQ(TextOf("featureView/secondaryText"), words[pick]);
    }
    StepSeconds(1);
    EXPECT_EQ(TextOf("prizes/progressiveParents1/countText") + TextOf("prizes/progressiveParents2/countText"), "2/33/3");
    EXPECT_FALSE(IsShown("prizes/progressiveParents0/count"));

    WaitIdle();
    Ask("silver");
    Spin();
    Play("wait for tile0 \n wait 1s \n tap tile0");
    EXPECT_EQ(TextOf("featureView/secondaryText"), "KEEP PICKING!") << "still names the former jackpot";
}

TEST_F(TaikoMaxTest, ThePickShowsItsListBesideMetersThatSayWhatTheyPay) {
    // The Gold meter has to be off 60,000 before the win, or the reset checked at the end could
    // not be told apart.
    PlayOutcome("lose lose lose");
    StepSeconds(20);
    const std::int64_t start = Stats()->RegularCurrency();
    Ask("gold");
    Spin();
    Forge(AwaitReply<TaikoMaxSlotDataSTO>()).JackpotRevealArray = {"Gold", "Silver", "Gold"};
    const List<std::string> frozen = AmountsOn("baseMachine/jackpots");

    // The pick outlasts a long wait for the player. Medals follow the order of the taps, not the
    // tile numbers: tile 7 gets the first entry, tile 0 the second.
    Play("wait for tile7 \n wait 100s \n tap tile7 \n tap tile0 \n tap tile15 \n wait 1500ms");
    EXPECT_TRUE(Child("tile7/Gold")->IsActive() && Child("tile0/Silver")->IsActive() && Child("tile15/Gold")->IsActive());
    EXPECT_EQ(Child("prizes")->Get<JackpotRow>()->LitSlot(), GoldSlot);
    EXPECT_EQ(AmountsOn("prizes")[GoldSlot], FormatCount(Machine()->JackpotWinnings()));
    // The base meters keep the amounts read before the first tap, while the prize row already
    // shows what is paid.
    EXPECT_EQ(AmountsOn("baseMachine/jackpots"), frozen);
    EXPECT_TRUE(Machine()->IsSpinning());

    const auto& shower = *Machine()->ResultsRenderer()->CoinShowerController();
    EXPECT_TRUE(StepUntil([&] { return shower.IsCoinShowerDisplayed(); }, 3)) << "something else comes before the sum";
    WaitIdle();
    StepSeconds(20);
    EXPECT_EQ(AmountsOn("baseMachine/jackpots")[GoldSlot], FormatCount(Machine()->JackpotWinnings()));
    EXPECT_NE(frozen[GoldSlot], "60,000");
    EXPECT_EQ(Stats()->RegularCurrency(), start - replies.Last().cost + replies.Last().won);
    // The paid Gold amount stays on the meter after the win; the next spin sets it back to 60,000.
    Spin();
    Step(2);
    EXPECT_EQ(AmountsOn("baseMachine/jackpots")[GoldSlot], "60,000");
}

TEST_F(TaikoMaxTest, AJackpotIsToldRightAfterItsPickAlsoIfFreeSpinsAreWon) {
    Ask("pickAndFreeGames");
    Spin();
    PlayUntil([] { return Machine()->IsShowingWinnings(); });
    const auto& shower = *Machine()->ResultsRenderer()->CoinShowerController();
    EXPECT_TRUE(StepUntil([&] { return shower.IsCoinShowerDisplayed(); }, 1)) << "the free spins' bell comes before";
}

TEST_F(TaikoMaxTest, APickWithoutAWonTierSaysNoLuck) {
    Ask("bronze");
    Spin();
    Forge(AwaitReply<TaikoMaxSlotDataSTO>()).JackpotWonType = "";
    PlayUntil([] { return Child("featureOutroSequenceView")->IsActive(); });
    PlayUntil([] { return IsShown("featureOutroSequenceView/message"); });
    EXPECT_EQ(TextOf("featureOutroSequenceView/heading/label"), "NO LUCK");
    WaitIdle();
}

TEST_F(TaikoMaxTest, EachModeHasItsRowsAndSpinsOnBothSides) {
    const struct {
        const char* taps;
        int rows, spins;
    } modes[] = {{"", 3, 16}, {"21", 4, 12}, {"2", 5, 8}, {"3", 6, 4}};
    for (const auto& [taps, rows, spins] : modes) {
        SCOPED_TRACE(rows);
        replies.Clear();
        Ask("freeGames");
        Spin();
        Choose(taps);
        AwaitFreeSpins(1);
        EXPECT_EQ(RowsInView(), rows);
        EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
        WaitIdle();
        int extra = 0;
        for (const Reply& reply : replies) extra += reply.record["NumberOfExtraFreeSpins"].AsInt();
        // One reply for the winning spin, one for each granted spin and one for each spin won on
        // the way: mode 3 without extras gives 1 + 4 = 5.
        EXPECT_EQ(replies.Count(), 1 + spins + extra);
        EXPECT_EQ(RowsInView(), 3);
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(TaikoMaxTest, AutoSpinsWaitForTheChoice) {
    Ask("freeGames");
    StartAutoSpins(5);
    StepSeconds(150);
    EXPECT_EQ(replies.Count(), 1);
    Choose("3");
    PlayUntil([] { return Machine()->IsInStandardGame(); });
    EXPECT_TRUE(Machine()->IsAutoSpin());
}

TEST_F(TaikoMaxTest, AResumeAsksAgainOnlyBeforeTheFirstFreeSpin) {
    ChangeBet(1);
    Ask("freeGames");
    Spin();
    Choose("1");
    // No free spin has been played yet, so the choice of mode 1 is not binding and the view asks
    // again.
    RestartAndResume();
    Choose("2");
    AwaitFreeSpins(3);
    EXPECT_EQ(Machine()->ActiveController()->PlayerBet(), replies.First().cost);

    // Free spins have begun, so no Choose follows here; the five rows below show that mode 2 has
    // held.
    RestartAndResume();
    AwaitFreeSpins(5);
    EXPECT_EQ(RowsInView(), 5);
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    // The total is the free spins played plus those left, here 5 + NumberOfFreeSpins.
    EXPECT_EQ(Machine()->FreeGameLogicController()->TotalNumberOfFreeSpins(), 5 + replies.Last().record["NumberOfFreeSpins"].AsInt());
    WaitIdle();
    StepSeconds(4);
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency());
}

TEST_F(TaikoMaxTest, ABoughtGameMultipliesEveryWinAndReportsThatWithItsFirstSpin) {
    Buy(2);
    Choose("3");
    for (const auto& [spin, reported] : {std::pair{1, "5x"}, {2, ""}}) {
        AwaitFreeSpins(spin);
        EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), reported);
    }
    WaitIdle();
    // Without a win the loop below would check nothing.
    EXPECT_GT(replies.Last().record["AccumulatedWinnings"].AsInt64(), 0);
    for (const Reply& reply : replies)
        for (const JsonValue& win : reply.record["SlotPayResultInfos"].Items()) EXPECT_EQ(win["Multiplier"].AsInt() % 5, 0);
}

TEST_F(TaikoMaxTest, ADrumCountsAsAGateForTheAnticipation) {
    Ask("drumGate");
    Spin();
    AwaitReply<TaikoMaxSlotDataSTO>();
    // A drum must count like a gate, so that each of the first three reels holds one scatter.
    for (int reel = 0; reel < 3; ++reel) EXPECT_EQ(Machine()->ActiveController()->NumberOfScattersInLastSpin(reel), 1);
    EXPECT_GT(Machine()->ExtendedReelSpinTimesArr().At(2), 0);
}

}
}
