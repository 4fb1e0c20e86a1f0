#include "game/machines/wilds/TuskRun/TuskRunSlotDataSTO.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct TuskRunTest : WildMachineFixture {
    static int ShownReels() {
        return Machine()->Reels().Count(
            [](const auto& reel) { return reel->OwnerSceneObject().template Get<Animator>()->GetBool("isVisible"); });
    }
};

TEST_F(TuskRunTest, TheReelsGoOneByOneBeforeTheIntroAndTheWildsOfAFreeSpinShowTheirMultipliers) {
    Enter("TuskRun");
    Ask("freeGames freeWilds");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsInFreeGame(); }));
    StepSeconds(0.6);
    EXPECT_EQ(ShownReels(), 3);
    StepSeconds(1.3);
    EXPECT_EQ(ShownReels(), 0);
    EXPECT_FALSE(Child("freeGamesSequenceView/message")->IsActive());
    StepSeconds(0.4);
    EXPECT_TRUE(Child("freeGamesSequenceView/message")->IsActive());

    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsShowingWinnings(); });
    EXPECT_EQ(ShownReels(), 6);
    EXPECT_THAT(ShownFace(), testing::AllOf(LastRecord()["SlotFace"].AsText(), testing::HasSubstr("TKR_Wild3")));
}

TEST_F(TuskRunTest, ASingleSpinIsAnnouncedAsOne) {
    struct Case {
        const char *outcome, *message, *words;
    };
    Enter("TuskRun");
    for (const auto& [outcome, message, words] :
         {Case{"nothingWon", "freeGamesSequenceView", "FREE SPIN"}, Case{"lastSpin", "freeGamesSequenceView", "FREE SPINS"},
          Case{"lastSpin", "additionalFreeSpinsSequenceView", "EXTRA SPIN"}}) {
        Ask(outcome);
        Spin();
        const std::string caption = std::string(message) + "/message/window/caption";
        PlayUntil([&] { return bool(ScriptPlayer::FindShown(caption)); });
        EXPECT_EQ(ScriptPlayer::FindShown(caption)->Get<Label>()->Text(), words) << outcome;
        WaitIdle();
    }
}

TEST_F(TuskRunTest, AWildWithoutAnEntryStaysPlain) {
    Enter("TuskRun");
    const auto logic = Machine()->FreeGameLogicController();
    const auto data = Create<TuskRunSlotDataSTO>();
    data->ReelsSetId = "TuskRunFreeSet";
    data->WildIndices = "[[14],[],[7,22]]";
    data->WildMultipliers = "[[2],[],[3,5]]";
    logic->OnSpinResultReceived(data);
    const auto drawn = [&](const char* id, int col, int index) { return logic->Resolve({id, Shown::Use::Drawing, {col, -1}, index}).Id(); };
    EXPECT_EQ(drawn("TKR_Wild", 2, 22), "TKR_Wild5");
    EXPECT_EQ(drawn("TKR_Wild", 2, 14), "TKR_Wild");
    EXPECT_EQ(drawn("TKR_Wild", 1, 22), "TKR_Wild");
    EXPECT_EQ(drawn("TKR_Wolf", 2, 7), "TKR_Wolf");
}

}
}
