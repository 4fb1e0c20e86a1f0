/*
 * Checks the height of the OlympusBoltMax grid, which lightning raises for one spin and eyes raise
 * for the rest of a free game. The ways shown are the rows to the power of the five reels: 243,
 * 1,024 and 3,125 for three, four and five rows. Some checks stop while the machine is held,
 * because there the grid changes before or after the result is on the reels. The last test
 * compares the coins with what was won.
 */
#include "game/machines/cash/OlympusBoltMax/OlympusBoltMaxSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Values.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct OlympusBoltMaxTest : MachineFixture {
    static std::string TextOf(std::string_view path) { return Machine()->OwnerSceneObject().Find(path)->Get<Label>()->Text(); }
    static int Rows() { return Machine()->Reels().First()->NumberOfDisplayedSymbols(); }
    const JsonValue& LastRecord() const { return replies.Last().record; }
    // Cuts each reel of a face down to its first rows: with 2 rows, "A~B~C&D~E~F" becomes
    // "A~B&D~E". This compares a face drawn on a low grid with the same reels after they have
    // grown.
    static std::string Top(const std::string& face, int rows) {
        return Text::Join(Text::Split(face, '&').Select([&](const std::string& reel) {
            List<std::string> symbols = Text::Split(reel, '~');
            symbols.Resize(rows);
            return Text::Join(symbols, "~");
        }),
                          "&");
    }
};

TEST_F(OlympusBoltMaxTest, LightningRaisesTheTurningReelsForOneSpin) {
    Enter("OlympusBoltMax");
    Ask("lightning lose");
    Spin();
    // The reply is here but the machine holds it back, so the reels keep turning while the grid
    // grows.
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 1 && Machine()->IsHeld(); }));
    // The new row must come between 0.9 and 1.2 seconds after the hold was seen.
    StepSeconds(0.9);
    EXPECT_EQ(Rows(), 3);
    StepSeconds(0.3);
    EXPECT_EQ(Rows(), 4);
    EXPECT_TRUE(Machine()->IsHeld() && !Machine()->IsResultReceived());
    EXPECT_TRUE(Machine()->Reels().All([](const auto& reel) { return reel->IsSpinning(); }));
    WaitIdle();
    EXPECT_EQ(ShownFace(), LastRecord()["SlotFace"].AsText());
    EXPECT_EQ(TextOf("waysCounterText"), "1,024 WAYS");

    // The extra row is gone as soon as the next spin starts, not just when it lands.
    Spin();
    EXPECT_EQ(Rows(), 3);
    WaitIdle();
    EXPECT_EQ(TextOf("waysCounterText"), "243 WAYS");
}

TEST_F(OlympusBoltMaxTest, AnEyeGivesTheResultOfAFreeSpinOneMoreRowAndAResumeKeepsIt) {
    Enter("OlympusBoltMax");
    Ask("allEyes");
    Spin();
    // This reply was drawn on four rows. Its eye adds the fifth only after the result has been
    // shown.
    PlayUntil([&] { return replies.Count() == 3 && Machine()->IsHeld(); });
    ASSERT_EQ(Rows(), 4);
    const std::string face = LastRecord()["SlotFace"].AsText();
    EXPECT_EQ(ShownFace(), face);
    ASSERT_TRUE(StepUntil([] { return Rows() == 5; }));
    // The new row comes in at the bottom, so the upper four must still show the face that was
    // drawn.
    EXPECT_EQ(Top(ShownFace(), 4), face);
    // The record already has the height for the next spin, which is where the resumed game gets
    // its five rows from.
    EXPECT_EQ(LastRecord()["CurrentNumRows"].AsInt(), 5);
    EXPECT_EQ(TextOf("waysCounterText"), "3,125 WAYS");
    EXPECT_EQ(TextOf("freeHint/label"), "EVERY EYE ADDS A ROW");

    RestartAndResume();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsSpinning(); }));
    EXPECT_EQ(Rows(), 5);
    PlayUntil([] { return Rows() == 6; });
    EXPECT_EQ(TextOf("freeHint/label"), "THE REELS ARE AS HIGH AS THE SKY") << "no eye comes any more";
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(Rows(), 3);
}

TEST_F(OlympusBoltMaxTest, LightningOnTheSpinThatWinsFreeGamesLeavesTheirGridLow) {
    Enter("OlympusBoltMax");
    Ask("stormyGames");
    Spin();
    // The height is checked on the first free spin, then again on the one after a restart, since a
    // resume builds the grid anew.
    for (const int replyCount : {1, 2}) {
        PlayUntil([&] { return replies.Count() == replyCount && Machine()->IsInFreeGame() && Machine()->IsSpinning(); });
        EXPECT_EQ(Rows(), 3) << replyCount;
        if (replyCount == 1) RestartAndResume();
    }
}

TEST_F(OlympusBoltMaxTest, HopesCountTheReelsOnScreenAndNotThoseOfAllHeights) {
    Enter("OlympusBoltMax");
    EXPECT_TRUE(Machine()->IsPossibleToHitFreeGame(2, 1));
    EXPECT_FALSE(Machine()->IsPossibleToHitFreeGame(3, 1));
}

TEST_F(OlympusBoltMaxTest, CoinsFromTheFirstReelOnPayWhatTheySay) {
    Enter("OlympusBoltMax");
    for (const char* outcome : {"threeCoins", "grand"}) {
        PlayOutcome(outcome);
        std::int64_t said = 0;
        for (const JsonValue& coin : LastRecord()["CoinSymbolsInfo"].Items()) {
            const Cell cell = Rules::CellText::Read(coin["Location"].AsText())[0];
            const auto view = Machine()->Reels()[cell.col]->CurrentResultSymbols()[cell.row];
            const std::string jackpot = coin["Jackpot"].AsText();
            // A coin with a jackpot shows its name as the record spells it, and the others show
            // their value in short form.
            EXPECT_EQ(view->OwnerSceneObject().Find("valueText")->Get<Label>()->Text(),
                      jackpot.empty() ? Values::Shown(ToText(coin["Value"].AsInt64())) : jackpot);
            EXPECT_TRUE(view->IsHighlighted());
            said += coin["Value"].AsInt64();
        }
        // The coins make up the whole win, so these outcomes have no line wins beside them.
        EXPECT_EQ(replies.Last().won, said) << outcome;
    }
}

}
}
