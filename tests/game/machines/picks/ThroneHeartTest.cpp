/*
 * Plays the ThroneHeart machine in the client and checks its heart meter, its growing prize and
 * the symbol picked for the free game against the server's replies. Hearts gathered over several
 * spins fill a meter that pays its prize at 20 and then starts again from 0. Time is stepped by
 * hand, so a test can look while hearts still fly.
 */
#include "engine/render/Sprite.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/picks/ThroneHeart/ThroneHeartLogic.h"
#include "tests/game/machines/picks/PickMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct ThroneHeartTest : PickMachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("ThroneHeart");
    }

    // Steps 1.1 seconds first to let the meter settle, so each call also moves the game on.
    static float Hearts() {
        StepSeconds(1.1);
        return Child("heartMeterFill")->Get<Meter>()->Value();
    }
    // The symbol found in a throne, by the name of its picture.
    static std::string FoundIn(int reel, int row) {
        const SceneObject& throne = Machine()->Reels()[reel]->GetSymbolView(row)->OwnerSceneObject();
        return throne.Find("chosenSymbolImage")->Get<Image>()->ShownSprite()->Name();
    }
    static std::string Front(int reel, int length) {
        List<std::string> ids;
        for (int i = 0; i < length; ++i) ids.Add(Machine()->ActiveController()->CurrentReelsSymbols()[reel][i]->Id());
        return Text::Join(ids, " ");
    }
};

TEST_F(ThroneHeartTest, TheClientsStripsShowTheFaceThatTheServerPaid) {
    List<std::string> reelSets;
    for (int spin = 0; spin < 16; ++spin) {
        PlayOutcome("win");
        EXPECT_EQ(ShownFace(), LastFace());
        if (const std::string id = replies.Last().record["ThroneHeartReelSetId"].AsText(); !reelSets.Contains(id)) reelSets.Add(id);
    }
    // More than three reel sets must turn up in the 16 wins, or the faces would have been compared
    // on too few strips.
    EXPECT_GT(reelSets.Count(), 3);
    EXPECT_TRUE(IsInSync());
}

TEST_F(ThroneHeartTest, HeartsAddToThePrizeAtTheirOwnBetAndTheFullMeterPaysWhatItShows) {
    PlayOutcome("twoHearts");
    ChangeBet(1);
    PlayOutcome("heart");
    EXPECT_EQ(Hearts(), 3);
    // At the starting bet a heart is worth 800. Two give 1,600, and the one at the next bet adds
    // 2,000.
    EXPECT_EQ(TextOf("progressiveText"), "3,600");
    Restart();
    Enter("ThroneHeart");
    EXPECT_EQ(Hearts(), 3);
    EXPECT_EQ(TextOf("progressiveText"), "3,600");

    // Eight spins of two hearts take 3 to 19, so the next pair passes 20, yet the meter must read
    // "20 / 20".
    for (int spin = 0; spin < 8; ++spin) PlayOutcome("twoHearts");
    EXPECT_EQ(Hearts(), 19);
    Ask("twoHearts");
    Spin();
    std::string prize, hearts;
    // Keeps the last texts seen before the prize disappears, as they can't be read once the wait
    // has ended.
    PlayUntil([&] {
        if (!IsShown("progressiveText")) return true;
        prize = TextOf("progressiveText"), hearts = TextOf("heartMeterFill/valueText");
        return false;
    });
    EXPECT_EQ(prize, FormatCount(replies.Last().won));
    EXPECT_EQ(hearts, "20 / 20") << "a player has waited for this";
    WaitIdle();
    EXPECT_EQ(Hearts(), 0);
    EXPECT_TRUE(IsInSync());
}

TEST_F(ThroneHeartTest, ThePrizeGrowsOnlyOnceItsHeartsHaveComeToIt) {
    PlayOutcome("heart");
    Ask("twoHearts");
    Spin();
    PlayUntil([] { return Machine()->IsHeld(); });
    StepSeconds(0.9);
    EXPECT_EQ(TextOf("progressiveText"), "800") << "they still fly";
    StepSeconds(0.8);
    EXPECT_EQ(TextOf("progressiveText"), "2,400");
}

TEST_F(ThroneHeartTest, ThePickWaitsForThePlayerAndItsSymbolIsStackedInTheFreeGame) {
    Ask("freeGames");
    Spin();
    Play("wait for scatterButton \n wait 100s");
    EXPECT_EQ(replies.Count(), 1);
    const std::string chosen = replies.Last().record["FreeGameSymbolId"].AsText();
    Tap(*Machine()->Reels()[3]->GetSymbolView(2)->OwnerSceneObject().Find("scatterButton"));
    StepSeconds(0.5);
    std::map<std::string, int> found;
    for (const int reel : {1, 2, 3})
        for (const int row : {0, 1, 2}) ++found[FoundIn(reel, row)];
    EXPECT_EQ(FoundIn(3, 2), chosen + "Image");
    // Nine thrones hold five pictures: the chosen one once, in the tapped throne, and four others
    // that share the remaining eight.
    EXPECT_EQ(found[chosen + "Image"], 1);
    EXPECT_EQ(found.size(), 5U) << "the others show what else there was";
    EXPECT_FALSE(ScriptPlayer::FindShown("scatterButton"));
    AwaitResultsOf(2);
    EXPECT_EQ(Front(0, 12), Text::Join(List<std::string>::Filled(12, chosen), " "));
    EXPECT_EQ(ShownFace(), LastFace());
}

}
}
