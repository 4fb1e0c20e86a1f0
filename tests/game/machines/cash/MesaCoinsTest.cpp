/*
 * Checks how a MesaCoins flag multiplies a full reel, from the call-out through the growing coins
 * to the payment. The number in the record is one less than the shown one, and both Worth and the
 * tests that write to the machine's record depend on that. Those tests change the record right
 * after the second reply, before the machine has shown its multiplier. The others compare texts,
 * buckets and promised sums with the record as it came.
 */
#include "tests/game/machines/cash/BucketMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct MesaCoinsTest : BucketMachineFixture {
    static std::string Multiplier(int col) { return Child(Format("mysteryRewardsTexts{0}", col))->Get<Label>()->Text(); }
    static bool IsFlagLineDown() { return Child("papelPicadoParent")->AnchoredPosition().y < 900; }
    // What a full reel pays: its coins, times the number on the paper flag that it has won, and its jackpots, which no flag multiplies. The
    // number in the record is one less than that on the flag.
    std::int64_t Worth(int col) const {
        // The record lists its reels by column, and the check below makes sure of that before the
        // sum is trusted to belong to this one.
        const JsonValue& reel = LastRecord()["FGReelInfoList"][col];
        EXPECT_EQ(reel["ReelIndex"].AsInt(), col);
        const int multiplier = reel["ReelRewardMultiplier"].AsInt();
        std::int64_t worth = 0;
        // With 4 in the record, a coin of 100 counts 5 times and a jackpot of 1000 once, which
        // gives 1500. A record number of 0 or 1 multiplies nothing.
        for (const JsonValue& value : reel["TransferSymbolsList"].Items())
            worth += value["Value"].AsInt64() * (multiplier > 1 && value["Jackpot"].AsText().empty() ? multiplier + 1 : 1);
        return worth;
    }
};

TEST_F(MesaCoinsTest, AFlagMultipliesTheCoinsOfAFullReelButNotItsJackpot) {
    Enter("MesaCoins");
    Ask("fullAndMini");
    Spin();
    // Stops when the flags have come down but none has been won yet, so the reel still says 1x.
    PlayUntil([&] { return replies.Count() == 2 && IsFlagLineDown(); });
    EXPECT_EQ(Multiplier(1), "1x");
    EXPECT_EQ(Promised(), 0) << "the sum gives the flag away";
    const std::string before = TextAt(1, 0);
    PlayUntil([&] { return replies.Count() == 3; });
    const BucketReels state = State();
    EXPECT_EQ(Multiplier(1), Format("{0}x", state.FactorOf(1)));
    EXPECT_GT(state.FactorOf(1), 2);
    EXPECT_NE(TextAt(1, 0), before);
    // The coin's own text has changed to its multiplied worth, while the jackpot beside it keeps
    // its name.
    EXPECT_EQ(TextAt(1, 0), Values::Shown(ToText(state.WorthOf({1, 0}))));
    EXPECT_EQ(TextAt(1, 1), "Mini");

    // After the restart, the multiplier and the multiplied texts must be built again from the
    // record alone.
    RestartAndResume();
    EXPECT_EQ(Multiplier(1), Format("{0}x", State().FactorOf(1)));
    EXPECT_EQ(TextAt(1, 0), Values::Shown(ToText(State().WorthOf({1, 0}))));
    const List<std::int64_t> buckets = WatchBuckets();
    for (int col = 0; col < buckets.Count(); ++col) EXPECT_EQ(buckets[col], Worth(col)) << col;
    EXPECT_EQ(Sum(buckets), Coins("TotalAdditionalPay"));
    EXPECT_EQ(mostPromised, Coins("TotalAdditionalPay"));
    // The multiplier goes back once the reel has been collected.
    EXPECT_EQ(Multiplier(1), "1x");
}

TEST_F(MesaCoinsTest, ForTheCollectionOfTheFreeGameCoinsGrowOnAllReels) {
    Enter("MesaCoins");
    Ask("fullAndMini");
    Spin();
    const auto isLarge = [](const auto& coin) { return coin->OwnerSceneObject().Find("regularSymbolContainer")->Scale().x > 1.1f; };
    // A reel with fewer coins than rows is not full, so a large coin on it shows that the growth
    // is not kept for full reels. The test passes when the wait below finds such a reel.
    const auto growsBeforeItIsFull = [&](const auto& reel) {
        const auto& coins = reel->Covers().Views();
        return coins.Count() < reel->NumberOfDisplayedSymbols() && coins.Any(isLarge);
    };
    PlayUntil([&] { return Machine()->IsInFreeGame() && Coins("NumberOfFreeSpins") == 0 && Machine()->Reels().Any(growsBeforeItIsFull); });
}

TEST_F(MesaCoinsTest, TheHighestFlagIsCalledOut) {
    Enter("MesaCoins");
    Ask("fullAndMini");
    Spin();
    PlayUntil([&] { return replies.Count() == 2; });
    // The 9 in the record must be called out as ×10, one more.
    Machine()->Data<BucketSlotDataSTO>()->FGReelInfoList[1]->ReelRewardMultiplier = 9;
    PlayUntil([&] { return bool(ScriptPlayer::FindShown("callOut/sign")); });
    EXPECT_EQ(Child("callOut/sign/timesText")->Get<Label>()->Text(), "×10!");
    EXPECT_EQ(Multiplier(1), "1x");
}

TEST_F(MesaCoinsTest, AMultiplierWithoutAFlagIsShownAtOnce) {
    Enter("MesaCoins");
    Ask("fullAndMini");
    Spin();
    PlayUntil([&] { return replies.Count() == 2; });
    Machine()->Data<BucketSlotDataSTO>()->FGReelInfoList[1]->ReelRewardMultiplier = 12;
    bool hasLineComeDown = false;
    // The line could come down and go up again before the third reply, so each step is remembered.
    PlayUntil([&] {
        hasLineComeDown |= IsFlagLineDown();
        return replies.Count() == 3;
    });
    EXPECT_EQ(Multiplier(1), "13x");
    EXPECT_FALSE(hasLineComeDown);
}

}
}
