/*
 * Plays the CauldronCoins machine at several bet levels and compares what the scene shows with the
 * replies. The static helpers turn stars and tickers into short texts and pots into a count, so
 * that one comparison covers a whole row. Ask queues outcomes by name, and the spins that follow
 * use them up one after the other, the free spins included. The last test does without the scene
 * and plays the server's game directly.
 */
#include "backend/slots/SlotGame.h"
#include "engine/animation/Skeleton.h"
#include "engine/assets/CookedContent.h"
#include "tests/game/machines/picks/PickMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct CauldronCoinsTest : PickMachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("CauldronCoins");
    }

    // One character for each star in the order of their index: two lit stars out of three give
    // "xx.".
    static std::string Stars() {
        std::string lit;
        for (int star = 0; star < 3; ++star) lit += IsShown(Format("accumulator/stars{0}/lit", star)) ? 'x' : '.';
        return lit;
    }
    // Each number of pots has a small sign that tells what it pays. Returns the signs that have won, as "<pots>: <coins>".
    static std::string WonTickers() {
        // Stays empty if no ticker plays "Win". The entries are joined without a separator, so a
        // comparison with a single entry also proves that no other ticker has won.
        std::string won;
        for (int i = 0; i < 9; ++i)
            if (const std::string ticker = Format("tickers/tickerEntries{0}", i); Child(ticker)->Get<Skeleton>()->AnimationName() == "Win")
                won += TextOf(ticker + "/countText") + ": " + TextOf(ticker + "/valueText");
        return won;
    }
    static int LitPots() {
        const SymbolViews pots = Machine()->GetSymbolViewsInResult("CAC_JP");
        return pots.Count([](const auto& pot) { return pot->IsHighlighted(); });
    }
};

TEST_F(CauldronCoinsTest, LevelTwoDoublesTheCostAndEveryWildShowsTimesThree) {
    Tap("betSelectorsButtons2/betButton");
    // A win need not bring a wild, so it is repeated until one is in view. Without a wild the
    // check for CAC_WR3 below would have nothing to look at.
    do PlayOutcome("win");
    while (!Text::Contains(ShownFace(), "CAC_WR"));
    EXPECT_EQ(replies.Last().cost, 2000);
    EXPECT_EQ(ShownFace(), LastFace());
    EXPECT_THAT(ShownFace(), testing::HasSubstr("CAC_WR3"));
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "Wild=3x,Cashpot=0");

    // A second tap on the same button moves on to another level without a spin. LastFace still
    // comes from the old reply, so the expected face is made from it by exchanging the wilds.
    Tap("betSelectorsButtons2/betButton");
    EXPECT_EQ(ShownFace(), Text::Replace(LastFace(), "CAC_WR3", "CAC_WR2"));
    EXPECT_EQ(Machine()->ActiveController()->PendingPlayerBet(), 1500);
}

TEST_F(CauldronCoinsTest, TheTickerOfTheHighestCountReachedSaysWhatIsPaid) {
    ChangeBet(1);
    for (const auto& [outcome, count] : {std::pair{"fivePots", 5},
                                         {"sixPots", 6},
                                         {"sevenPots", 7},
                                         {"eightPots", 8},
                                         {"ninePots", 9},
                                         {"tenPots", 10},
                                         {"elevenPots", 11},
                                         {"twelvePots", 12},
                                         {"fullCauldron", 13}}) {
        PlayOutcome(outcome);
        // From 13 pots on there is one common ticker, so the full cauldron is expected as "13+: "
        // and twelve pots as "12: ".
        EXPECT_EQ(WonTickers(), Format("{0}: {1}", count < 13 ? ToText(count) : "13+",
                                       FormatCount(replies.Last().record["TotalAdditionalPay"].AsInt64())));
        EXPECT_GE(LitPots(), count) << "once the message of the win is closed";
    }
    // Has to come before the bet is changed: the last reply is still that of the full cauldron,
    // and its win is what this text must show.
    EXPECT_EQ(TextOf("infoCashpots10/valueText"), FormatCount(replies.Last().won));
    ChangeBet(1);
    EXPECT_EQ(WonTickers(), "") << "it says what another bet would win";
    PlayOutcome("lose");
    EXPECT_EQ(WonTickers(), "");
}

TEST_F(CauldronCoinsTest, ACashpotOfTheLastFreeSpinIsNoLongerLitInTheBaseGame) {
    // One spin that wins the free games and eight free spins make nine replies, so the ninth is
    // the last cashpot.
    Ask("freeGames freePots freePots freePots freePots freePots freePots freePots freePots");
    Spin();
    AwaitResultsOf(9);
    // Waits until a ticker has won. Otherwise the empty text at the end would also pass if none
    // had ever been lit.
    PlayUntil([] { return !WonTickers().empty(); });
    WaitIdle();
    EXPECT_EQ(WonTickers(), "");
}

TEST_F(CauldronCoinsTest, StarsSurviveAResumeAndTheThirdAddsSpinsAndStartsTheRowAgain) {
    Tap("betSelectorsButtons3/betButton");
    Ask("lastSpin");
    Spin();
    AwaitResultsOf(8);
    EXPECT_EQ(Stars(), "xx.");
    RestartAndResume();
    EXPECT_EQ(Stars(), "xx.");
    EXPECT_EQ(Child("multiplierSkeleton")->Get<Skeleton>()->Skin(), "x_5");
    EXPECT_FALSE(IsShown("symbolSelector"));
    AwaitResultsOf(9);
    EXPECT_EQ(Stars(), "xxx");
    PlayUntil([] { return IsShown("additionalFreeSpinsSequenceView"); });
    // The new row does not start empty: when the additional spins are announced, one star is lit
    // already.
    EXPECT_EQ(Stars(), "x..");
    WaitIdle();
    EXPECT_TRUE(IsShown("symbolSelector") && !IsShown("accumulator"));
}

TEST_F(CauldronCoinsTest, ABoughtGameBringsItsLevel) {
    // No bet button is tapped here, so the skin and the bet of 1500 can only come from the option
    // that was bought.
    Buy(1);
    AwaitResultsOf(2);
    EXPECT_EQ(Child("multiplierSkeleton")->Get<Skeleton>()->Skin(), "x_2");
    EXPECT_EQ(Machine()->ActiveController()->PlayerBet(), 1500);
    EXPECT_EQ(ShownFace(), LastFace());
}

TEST(CauldronCoinsPurchase, PlaysAtTheLevelOfItsOptionWhateverTheRequestNames) {
    Server::SlotSession session{.seed = 1};
    Server::BetStates states;
    Server::SlotGame game(Server::Machine::OfTitle(CookedContent::Folder(), "CauldronCoins"), session, states);
    // The purchase and the play after it both pass {10, 3}, yet the record keeps index 0 and the
    // play has a bet of 1000. NextMode is asked after the purchase, as that decides what is played
    // next.
    EXPECT_EQ(game.Purchase(0, {10, 3}).record.AdditionalBetIndex, 0);
    EXPECT_EQ(game.Play(game.NextMode(), {10, 3}).Bet(), 1000);
}

}
}
