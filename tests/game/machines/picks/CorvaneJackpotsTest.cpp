/*
 * Follows the crowns of the CorvaneJackpots machine as they stick from reply to reply and win
 * jackpots by their number. PlayTo moves a running free game on to a given reply and gathers what
 * is heard on the way, so within a test its numbers must rise. The cells that stick are compared
 * with the StickyMap of the reply. The last test wins each jackpot with a spin of its own and
 * counts announcements and coin showers.
 */
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "tests/game/machines/picks/JackpotSymbolFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct CorvaneJackpotsTest : JackpotSymbolFixture {
    static int Showing(const char* animation) {
        return InView("CJ_Crown").Count([&](const auto& view) { return view->OwnerSceneObject().Find(animation)->IsActive(); });
    }
    // Plays until the reels have stopped on the reply with this number, from 1.
    void PlayTo(int reply) {
        // Cleared on each call, so the flags tell only about the reply that is awaited now.
        heardHigh = heardLow = isDrawnOut = false;
        PlayUntil([&] { return replies.Count() == reply; });
        // Sounds may end before the reels stop, so they are gathered at each step. The wait also
        // ends once a further reply is in, as the reels may by then be turning again.
        ASSERT_TRUE(StepUntil([&] {
            heardLow |= IsHeard("CorvaneJackpotsCrown");
            heardHigh |= IsHeard("CorvaneJackpotsHighCrown");
            isDrawnOut |= IsHeard("windUpSound");
            return !Machine()->IsSpinning() || replies.Count() > reply;
        }));
    }

    bool heardLow = false, heardHigh = false, isDrawnOut = false;
    int announced = 0;
};

TEST_F(CorvaneJackpotsTest, CrownsStickAndWinRungByRungUntilSixClearTheReels) {
    Enter("CorvaneJackpots");
    Ask("allTheWay");
    Spin();
    // Reply 1 only starts the free game, so the table begins with 2. Reply 4 adds no crown and
    // therefore names no jackpot. After the six crowns of reply 6 the reels are cleared, and reply
    // 7 starts again with one.
    const struct {
        int reply, crowns, low, high;
        const char* jackpot;
    } spins[] = {{2, 2, 2, 0, ""},
                 {3, 3, 0, 3, "CorvaneJackpotsCJP3"},
                 {4, 3, 0, 3, ""},
                 {5, 5, 0, 5, "CorvaneJackpotsCJP5"},
                 {6, 6, 0, 6, "CorvaneJackpotsCJP6"},
                 {7, 1, 1, 0, ""}};
    for (const auto& spin : spins) {
        SCOPED_TRACE(spin.reply);
        PlayTo(spin.reply);
        const JsonValue& record = replies[spin.reply - 1].record;
        EXPECT_EQ(Stuck(), Rules::CellText::Read(record["StickyMap"].AsText()));
        EXPECT_EQ(Stuck().Count(), spin.crowns);
        EXPECT_EQ(Showing("lowJackpotAnimation"), spin.low);
        EXPECT_EQ(Showing("highJackpotAnimation"), spin.high);
        EXPECT_EQ(record["ProgressiveVoId"].IsText() ? record["ProgressiveVoId"].AsText() : "", spin.jackpot);
        // The look changes at three crowns, the high sound comes only from five on: replies 3 and
        // 4 show high crowns without it.
        EXPECT_EQ(heardHigh, spin.crowns > 4);
        // The low sound is demanded for replies 2 and 3 only; after these the line passes whatever
        // was heard.
        EXPECT_TRUE(heardLow || spin.reply > 3);
    }
    WaitIdle();
    SpinToStop("lose");
    EXPECT_TRUE(Stuck().IsEmpty());
}

TEST_F(CorvaneJackpotsTest, ReelsThatMayBringTheLastCrownTakeTheirTime) {
    Enter("CorvaneJackpots");
    Ask("allTheWay");
    Spin();
    const auto crownsAfter = [&](int reply) { return Rules::CellText::Read(replies[reply - 1].record["StickyMap"].AsText()); };
    PlayTo(4);
    EXPECT_FALSE(isDrawnOut);
    PlayTo(6);
    // Reply 5 has five crowns and reply 6 has six, so just one cell is new. If it lies on the
    // first reel (column 0), no wind-up is expected.
    const Cell last = crownsAfter(6).Find([&](Cell cell) { return !crownsAfter(5).Contains(cell); });
    EXPECT_EQ(isDrawnOut, last.col > 0);
}

TEST_F(CorvaneJackpotsTest, AResumedFreeGameHasItsCrowns) {
    Enter("CorvaneJackpots");
    Ask("allTheWay");
    Spin();
    PlayTo(3);
    const List<Cell> crowns = Stuck();
    RestartAndResume();
    // The fourth reply of this outcome adds no crown, so the cells noted before the restart must
    // still be the ones that stick.
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 4; }));
    EXPECT_EQ(Stuck(), crowns);
    EXPECT_EQ(Showing("highJackpotAnimation"), 3);
}

TEST_F(CorvaneJackpotsTest, OnlyTheTwoLargeJackpotsAreAnnouncedAndShowered) {
    Enter("CorvaneJackpots");
    GameEngine::AddEventListener(SlotsViewEvent::OnJackpotHit, {this, [this] { ++announced; }});
    int crowns = 3;
    for (const char* outcome : {"threeCrowns", "fourCrowns", "fiveCrowns", "sixCrowns"}) {
        SCOPED_TRACE(outcome);
        SpinToStop(outcome);
        // The slots count down from the lowest jackpot: three crowns light slot 3, six crowns slot
        // 0.
        EXPECT_EQ(LitMeter(), 6 - crowns);
        int mostLit = 0;
        bool wasShowered = false;
        // Lit crowns and the shower come and go while the win is played, so each step keeps the
        // highest count and whether a shower was seen.
        PlayUntil([&] {
            mostLit = std::max(mostLit, Lit("CJ_Crown"));
            wasShowered |= Machine()->ResultsRenderer()->CoinShowerController()->IsCoinShowerDisplayed();
            return Machine()->IsAtRest();
        });
        EXPECT_EQ(mostLit, crowns);
        EXPECT_EQ(wasShowered, crowns > 4);
        // The counter is not reset between the outcomes: it stands at 0, 0, 1 and 2 after three,
        // four, five and six crowns.
        EXPECT_EQ(announced, std::max(0, crowns - 4));
        ++crowns;
    }
    EXPECT_EQ(Machine()->ResultsRenderer()->CoinShowerController()->PreDisplayCoinShower("EpicWinCoinShower"), "CorvaneJackpotsCoinShower");
}

}
}
