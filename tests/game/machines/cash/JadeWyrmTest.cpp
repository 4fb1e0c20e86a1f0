/*
 * Watches a whole round of JadeWyrm step by step and compares the scrolls and buckets with the
 * last record. The dragon's moves, the open scrolls, the prizes and the bucket amounts come and go
 * while the round runs, so the first test gathers them in one loop and judges them afterwards. The
 * second test covers a spin on which no reel is collected.
 */
#include "engine/animation/Skeleton.h"
#include "tests/game/machines/cash/BucketMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct JadeWyrmTest : BucketMachineFixture {
    static std::string Dragon() { return Child("hero")->Get<Skeleton>()->AnimationName(); }
    static bool IsOpen(int col) { return Child(Format("mysteryRewardAnimators{0}", col))->Get<Animator>()->GetBool("Reveal"); }
    static std::string PrizeOn(int col) { return Child(Format("mysteryRewardsTexts{0}", col))->Get<Label>()->Text(); }
};

TEST_F(JadeWyrmTest, TheDragonOpensTheScrollsOfFullReelsWhichUnrollToWhatTheyHold) {
    Enter("JadeWyrm");
    Ask("twoFullReels");
    Spin();
    List<std::string> moves{Dragon()};
    int mostOpen = 0;
    List<std::string> prizes = List<std::string>::Filled(BucketMachineView::Buckets, "");
    List<std::int64_t> buckets = List<std::int64_t>::Filled(BucketMachineView::Buckets, 0);
    PlayUntil([&] {
        // Only a change of animation is noted, so a move that lasts many steps counts once.
        if (Dragon() != moves.Last()) moves.Add(Dragon());
        int open = 0;
        for (int col = 0; col < buckets.Count(); ++col) {
            open += IsOpen(col);
            // The text is empty again later, so the last one that was not empty is kept. For the
            // bucket, the highest amount is kept.
            if (!PrizeOn(col).empty()) prizes[col] = PrizeOn(col);
            buckets[col] = std::max(buckets[col], Child(Format("collectionBuckets{0}", col))->Get<ValueBucket>()->Amount());
        }
        // Counts the scrolls open at the same moment, so opening them one after another with a
        // close in between would not be enough.
        mostOpen = std::max(mostOpen, open);
        return Machine()->IsAtRest() && !Session().round;
    });
    EXPECT_EQ(moves.Count([](const std::string& move) { return move == "Fire"; }), 3)
        << "into the free game, at the scrolls, and out of it";
    EXPECT_EQ(moves.Last(), "Idle");
    const List<JsonValue>& reels = LastRecord()["FGReelInfoList"].Items();
    EXPECT_EQ(mostOpen, reels.Count([](const JsonValue& reel) { return reel["MysteryReward"].AsInt64() > 0; }));
    EXPECT_GE(mostOpen, 2);
    for (int col = 0; col < buckets.Count(); ++col) {
        // The scroll shows the reward alone, and the bucket gets the reward plus the reel's
        // values. With a reward of 500 and values of 200 and 300, the prize is the short form of
        // 500 and the bucket holds 1000.
        std::int64_t worth = reels[col]["MysteryReward"].AsInt64();
        EXPECT_EQ(prizes[col], worth > 0 ? FormatCount(worth, {CountForm::Short}) : "") << col;
        for (const JsonValue& value : reels[col]["TransferSymbolsList"].Items()) worth += value["Value"].AsInt64();
        EXPECT_EQ(buckets[col], worth) << col;
        EXPECT_FALSE(IsOpen(col));
        for (const auto& symbol : ReelAt(col)->CurrentDisplayedSymbolsList())
            EXPECT_EQ(symbol->SymbolImage()->Alpha(), 1) << symbol->SymbolId() << " is still as pale as in the free game";
    }
}

TEST_F(JadeWyrmTest, IfOnlyATabMovesTheReelsWaitOnlyForThat) {
    Enter("JadeWyrm");
    Ask("fullReel");
    Spin();
    const auto isCollecting = [] { return Machine()->WaitsFor() == "the collection"; };
    PlayUntil(isCollecting);
    // The limit is the time of the tab's slide plus a tenth of a second, so a longer wait for the
    // collection fails.
    EXPECT_TRUE(StepUntil([&] { return !isCollecting(); }, SpinsLeftTab::SlideSeconds + 0.1f));
}

}
}
