/*
 * Plays outcomes of FrostRealm and follows its values from the spin that brings them, through the
 * spins they stay for, to the bucket that pays them. Further tests check what a change of bet, a
 * visit to the lobby and a restart keep. Ask names the outcome before Spin, and a full reel takes
 * two spins, so such tests wait for idle and spin again before they watch the collection. Expected
 * amounts come from the replies, and shown ones from the scene.
 */
#include "engine/audio/AudioSource.h"
#include "engine/core/text/Text.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "tests/game/machines/cash/BucketMachineFixture.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

struct FrostRealmTest : BucketMachineFixture {};

TEST_F(FrostRealmTest, ValuesStayForThreeSpinsAndLeaveOnTheStrip) {
    Enter("FrostRealm");
    PlayOutcome("oneFortune");
    const std::string text = TextAt(2, 1);
    EXPECT_EQ(text, Values::Shown(State().At({2, 1})->Text()));
    // The count is 3 after the landing and falls by one with each spin. The value is still held
    // while the third of these spins turns, and the count is 0 when that spin has ended.
    for (const int left : {3, 2, 1}) {
        EXPECT_EQ(SpinsLeftOn(2), left);
        EXPECT_EQ(HeldOn(2), 1);
        Ask("noFortune");
        Spin();
        EXPECT_EQ(HeldOn(2), 1) << "while the reel turns";
        WaitIdle();
    }
    EXPECT_EQ(SpinsLeftOn(2), 0);
    // With no spins left, the value stops being held as soon as the next spin starts, so there is
    // no wait before the check.
    Ask("noFortune");
    Spin();
    EXPECT_EQ(HeldOn(2), 0);
    // The value now travels on the strip as one of the reel's own symbols. The cast comes first
    // because other kinds of symbol need not have a valueText.
    EXPECT_TRUE(ReelAt(2)->CurrentDisplayedSymbolsList().Any([&](const Ref<BaseReelSymbolComponent>& view) {
        return Cast<CashSymbolView>(view) && view->OwnerSceneObject().Find("valueText")->Get<Label>()->Text() == text;
    }));
}

TEST_F(FrostRealmTest, AFullReelEmptiesIntoTheWinBoxAndIsPaidOnce) {
    Enter("FrostRealm");
    PlayOutcome("fullReelWins");
    // Fills the emptied reel once more. The outcome takes two spins, and the second fills the reel.
    replies.Clear();
    Ask("fullReelWins");
    Spin();
    WaitIdle();
    Spin();
    const List<std::int64_t> buckets = WatchBuckets();
    // The sum equals one bucket, so the other four have received nothing.
    EXPECT_EQ(Sum(buckets), buckets[4]);
    EXPECT_EQ(buckets[4], Coins("TotalAdditionalPay"));
    EXPECT_GT(Coins("MatchesWins"), 0);
    // The win meter must show the lines' wins together with what the reel has paid, and the reel's
    // part only once.
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), Coins("AccumulatedWinnings"));
    EXPECT_EQ(SpinsLeftOn(4), 0);
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), Format("FullReels:0&0&0&0&{0}", buckets[4]));
    EXPECT_TRUE(IsInSync());
}

TEST_F(FrostRealmTest, EachFortuneOfAFullReelIsCountedByAHigherNoteAndTheirSumByTheHighest) {
    Enter("FrostRealm");
    Ask("fullReel");
    Spin();
    WaitIdle();
    Spin();
    // The list starts with 0 so that the first note counts as a rise. A pitch is added only if it
    // is higher than the last, so a note that sounds over many steps is counted once: 1, 1, 1.2
    // gives two rises.
    List<float> pitches{0};
    PlayUntil([&] {
        for (const auto& source : Scene::Root().GetAllInChildren<AudioSource>())
            if (source->IsPlaying() && source->OwnerSceneObject().Name().ends_with(RisingScale::NoteSoundId))
                if (source->Pitch() > pitches.Last()) pitches.Add(source->Pitch());
        return Machine()->IsAtRest();
    });
    // The 0 at the start is no note and is taken off.
    EXPECT_EQ(pitches.Count() - 1, 4);
}

TEST_F(FrostRealmTest, AJackpotInAFullReelIsCalledOut) {
    Enter("FrostRealm");
    Ask("fullAndMini");
    Spin();
    const auto call = [] { return Child("callOut/sign"); };
    PlayUntil([&] { return call()->IsActiveInHierarchy(); });
    EXPECT_EQ(call()->Find("timesText")->Get<Label>()->Text(), "MINI JACKPOT!")
        << "as it lands in the free game, which pays it in any case";
    // The call came while three free spins were still left, so it did not wait for the end of the
    // game.
    EXPECT_EQ(Coins("NumberOfFreeSpins"), 3);
}

TEST_F(FrostRealmTest, ACoinShowerForTheLinesDoesNotNameTheJackpotThatTheReelHasPaidBefore) {
    Enter("FrostRealm");
    Ask("fullReelWins");
    Spin();
    WaitIdle();
    Spin();
    const auto namesJackpot = [] { return Machine()->ResultsRenderer()->CoinShowerController()->HasJackpots(); };
    // Waits until the jackpot has been named. Without this, the last check would also pass if no
    // shower had ever named it.
    PlayUntil(namesJackpot);
    PlayUntil([] { return Machine()->ResultsRenderer()->CurrentResultStep() == ResultStepEnum::MatchesWin; });
    EXPECT_FALSE(namesJackpot());
}

TEST_F(FrostRealmTest, OnlyItsClosingMessageCelebratesWhatAFreeGameHasCollected) {
    Enter("FrostRealm");
    for (const char* outcome : {"allFull", "fullAndMini"}) {
        Ask(outcome);
        Spin();
        // Keeps the highest count seen at any step, so even a short shower during the round would
        // show up at the end.
        std::int64_t counted = 0;
        PlayUntil([&] {
            counted = std::max(counted, CountOfShower());
            // A machine at rest is not enough, as the round must be over too.
            return Machine()->IsAtRest() && !Session().round;
        });
        // Shows that the win is large enough for a shower. Otherwise a count of 0 would prove
        // nothing.
        EXPECT_TRUE(Machine()->WinMessageView()->TriggersCoinShower(Machine()->FreeGameLogicController()->CurrentSpinWinMultiplier()));
        EXPECT_EQ(counted, 0) << outcome;
    }
}

TEST_F(FrostRealmTest, EachBetKeepsItsOwnValues) {
    Enter("FrostRealm");
    PlayOutcome("oneFortune");
    const std::string face = ShownFace(), text = TextAt(2, 1);
    ChangeBet(1);
    EXPECT_EQ(HeldOn(2), 0);
    EXPECT_EQ(SpinsLeftOn(2), 0);
    EXPECT_EQ(ShownFace().find("FRR_Orb"), std::string::npos) << "a value that this bet doesn't have";
    for (const auto& symbol : ReelAt(2)->CurrentResultSymbols())
        EXPECT_TRUE(ReelAt(2)->CurrentDisplayedSymbolsList().Contains(symbol)) << "a win would light a symbol that has left";
    // A spin at the other bet must not use up the spins of the first one, which still has 3 when
    // the bet returns.
    PlayOutcome("noFortune");
    ChangeBet(-1);
    EXPECT_EQ(TextAt(2, 1), text);
    EXPECT_EQ(SpinsLeftOn(2), 3);
}

TEST_F(FrostRealmTest, AVisitToTheLobbyLeavesOnlyWhatStays) {
    Enter("FrostRealm");
    // The first outcome leaves 3 spins on reel 2, and the two spins of the second bring them down
    // to the 1 expected below.
    PlayOutcome("oneFortune fullReel");
    ASSERT_EQ(HeldOn(1), 3);
    Play("leave\nwait lobby\nenter FrostRealm\nwait idle");
    EXPECT_EQ(SpinsLeftOn(2), 1);
    EXPECT_EQ(HeldOn(2), 1);
    const std::string face = ShownFace();
    // The first and the last find agree only if the symbol occurs at most once, so just the value
    // on reel 2 may be on the screen.
    EXPECT_EQ(face.find("FRR_Orb"), face.rfind("FRR_Orb")) << "what has been paid is back";
}

TEST_F(FrostRealmTest, TheFreeGameCollectsAllThatIsShownAndEndsWhenItIsFull) {
    Enter("FrostRealm");
    Ask("allFull");
    Spin();
    // Restarts in mid-game, so that the collection has to work with values gathered both before
    // and after it.
    PlayUntil([&] { return replies.Count() == 3; });
    RestartAndResume();
    const int held = State()[0].TransferSymbolsList.Count();
    EXPECT_EQ(HeldOn(0), held);
    EXPECT_GT(Promised(), 0) << "what was gathered before the restart";
    const List<std::int64_t> buckets = WatchBuckets();
    EXPECT_EQ(Coins("NumberOfFreeSpins"), 0);
    // Together with the rewards on every reel below, the low number of replies shows that the full
    // grid ended the game.
    EXPECT_LT(replies.Count(), 8);
    EXPECT_EQ(Sum(buckets), Coins("TotalAdditionalPay"));
    // The highest sum promised along the way is exactly what is paid, so the promise never ran
    // ahead of the payment.
    EXPECT_EQ(mostPromised, Coins("TotalAdditionalPay"));
    for (const JsonValue& reel : LastRecord()["FGReelInfoList"].Items()) EXPECT_GT(reel["MysteryReward"].AsInt64(), 0);
    const List<std::string> sums = buckets.Select([](std::int64_t coins) { return ToText(coins); });
    EXPECT_EQ(Machine()->FreeGameLogicController()->ExtraAnalyticsParam(), "Reels:" + Text::Join(sums, "&"));
    EXPECT_TRUE(IsInSync());
}

}
}
