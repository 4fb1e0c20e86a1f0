/*
 * Plays the word, longevity and prosperity games of the JadeKoi machine and compares letters,
 * multiplier and coins with the replies. AwaitReplyNumber stops when a reply has arrived, early
 * enough to read or change its record before the results are shown. AwaitResultsOf stops later,
 * when they are shown. A test that watches something in between uses the first and then plays on.
 */
#include "game/machines/picks/JadeKoi/JadeKoiMachineView.h"
#include "tests/game/machines/picks/PickMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct JadeKoiTest : PickMachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("JadeKoi");
    }

    // Which letters of this word are lit: "x.x.".
    static std::string Lit(const std::string& word) {
        std::string lit;
        // Ends at the first position without an object, so the text is as long as the word: four
        // characters for mini, five for grand.
        for (int position = 0; Child(Format("{0}Letters{1}", word, position)); ++position)
            lit += IsShown(Format("{0}Letters{1}/ball", word, position)) ? 'x' : '.';
        return lit;
    }
    Ptr<const JadeKoiSlotDataSTO> AwaitReplyNumber(int number) {
        // The number must match exactly, so this has to be called before a later reply comes in.
        PlayUntil([&] { return replies.Count() == number && Machine()->IsResultReceived(); });
        return Machine()->Data<JadeKoiSlotDataSTO>();
    }
};

TEST_F(JadeKoiTest, TheTwoIsOfMiniLightInTurnAndAThirdLightsNothing) {
    Ask("allWords");
    Spin();
    // Turns every letter of the reply into the same I, before any is shown. Mini has this letter
    // at positions 1 and 3 only, so these light one after the other and nothing is left for a
    // further one.
    for (const auto& letter : AwaitReplyNumber(2)->TransferSymbolsList) letter->Id = "JK_MII";
    PlayUntil([] { return Lit("mini") != "...."; });
    EXPECT_EQ(Lit("mini"), ".x..");
    EXPECT_FALSE(Machine()->IsShowingWinnings());
    AwaitResultsOf(2);
    EXPECT_EQ(Lit("mini"), ".x.x");
}

TEST_F(JadeKoiTest, EachWordPaysItsJackpotAndAResumeKeepsTheLetters) {
    Ask("allWords");
    Spin();
    int reply = 1;
    // Reply 1 starts the free game, so the three words are completed by replies 2, 3 and 4.
    for (const auto& [word, jackpot] : {std::pair{"mini", "JadeKoiMini"}, {"minor", "JadeKoiMinor"}, {"major", "JadeKoiMajor"}}) {
        AwaitResultsOf(++reply);
        EXPECT_THAT(Lit(word), testing::Each('x'));
        EXPECT_EQ(replies.Last().record["ProgressiveVoId"].AsText(), jackpot);
    }
    AwaitResultsOf(5);
    const std::string grand = Lit("grand");
    // Two of five letters: the restart below falls into a word that is only partly lit, which a
    // resume has to restore as it was.
    EXPECT_EQ(std::ranges::count(grand, 'x'), 2);

    RestartAndResume();
    // A single step after the resume must be enough to bring the letters back, before the next
    // result could light more.
    Step();
    EXPECT_EQ(Lit("mini") + Lit("grand"), "xxxx" + grand);
    AwaitResultsOf(6);
    EXPECT_EQ(Lit("grand"), "xxxxx");
    EXPECT_EQ(replies.Last().record["ProgressiveVoId"].AsText(), "JadeKoiGrand");
    WaitIdle();
    EXPECT_EQ(Lit("grand"), ".....");
    EXPECT_EQ(ShownFace(), replies.First().record["SlotFace"].AsText()) << "no letter stays on the reels";
    EXPECT_TRUE(IsInSync());
}

TEST_F(JadeKoiTest, LongevityShowsTheMultiplierOfEachSpinOnceItIsKnown) {
    Ask("longevity freeWin");
    Spin();
    const int multiplier = AwaitReplyNumber(2)->LongevityMultiplier;
    EXPECT_EQ(TextOf("multiplierText"), Format("x{0}", multiplier));
    for (const JsonValue& win : replies.Last().record["SlotPayResultInfos"].Items()) EXPECT_EQ(win["Multiplier"].AsInt(), multiplier);
    // When the result is given up for the next spin, its multiplier is not known yet, so the text
    // must be empty.
    PlayUntil([] { return !Machine()->IsResultReceived(); });
    EXPECT_EQ(TextOf("multiplierText"), "");
}

TEST_F(JadeKoiTest, ProsperityTurnsItsCoinsOnReelsOfItsOwn) {
    Ask("prosperity");
    Spin();
    AwaitResultsOf(2);
    // Reels() now gives the reels inside the free window, so the cells below are looked up on
    // these and not on those of the base game.
    EXPECT_TRUE(Machine()->Reels().First()->OwnerSceneObject().IsInside(*Child("freeWindow")));
    EXPECT_TRUE(IsShown("featureProgressivesContainer/jackpots"));
    std::int64_t shown = 0;
    for (const auto& coin : Machine()->Data<JadeKoiSlotDataSTO>()->TransferSymbolsList) {
        const Cell cell = Rules::CellText::Read(coin->Location).First();
        const SceneObject& view = Machine()->Reels()[cell.col]->GetSymbolView(cell.row)->OwnerSceneObject();
        EXPECT_TRUE(view.Find("flippedCoin")->IsActive());
        // A coin without a value must be turned over too but has no amount to compare, so it is
        // skipped only after that check.
        if (coin->Value == 0) continue;
        EXPECT_EQ(view.Find("valueText")->Get<Label>()->Text(), FormatCount(coin->Value, {CountForm::Short}));
        shown += coin->Value;
    }
    // The coins one by one must add up to what the reply pays in addition, so none may be missing
    // or counted twice.
    EXPECT_EQ(shown, Machine()->TotalAdditionalPay());
    WaitIdle();
    EXPECT_TRUE(IsShown("reelWindow") && IsShown("baseProgressivesContainer/jackpots"));
}

}
}
