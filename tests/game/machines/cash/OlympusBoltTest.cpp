/*
 * Checks that the OlympusBolt grid takes the shape its record names, and that coins show and pay
 * what the record says. Two tests need no machine and try the record's own rules for grids and
 * coin symbols. The others play outcomes, then compare the active reels, the ways, the frame's
 * position and the coins' texts with the last reply. The helpers find a coin's view through its
 * Location, so they work as long as the result is on the reels.
 */
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "game/machines/cash/OlympusBolt/OlympusBoltSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Values.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct OlympusBoltTest : MachineFixture {
    static std::string TextOf(std::string_view path) { return Child(path)->Get<Label>()->Text(); }
    // Gives one digit for each active reel, so six reels with two of height 3 and four of height 4
    // read "334444". Reels that are switched off are skipped.
    static std::string Heights() {
        std::string heights;
        for (const auto& reel : Machine()->Reels())
            if (reel->IsActiveAndEnabled()) heights += ToText(reel->NumberOfDisplayedSymbols());
        return heights;
    }
    // How far the reels' frame has moved to the side.
    static float Aside() { return Child("reelsContainer")->AnchoredPosition().x; }

    const JsonValue& Coins() const { return replies.Last().record["CoinSymbolsInfo"]; }
    // A location is text and is read as a list of cells, of which a coin needs just the first.
    static Ref<BaseReelSymbolComponent> ViewOf(const JsonValue& coin) {
        const Cell cell = Rules::CellText::Read(coin["Location"].AsText())[0];
        return Machine()->Reels()[cell.col]->CurrentResultSymbols()[cell.row];
    }
    static std::string SaidBy(const JsonValue& coin) { return ViewOf(coin)->OwnerSceneObject().Find("valueText")->Get<Label>()->Text(); }
};

TEST(OlympusBoltRecord, TakesOnlyAGridThatTheMachineHas) {
    // A grid is taken only if the rows and the code agree and the machine has that shape. The rows
    // 3, 4, 4, 4, 4 agree with 34444 and are still turned down. A code of 0 or a missing list of
    // rows also falls back to five reels of three.
    const struct {
        List<int> rows;
        int code;
        std::string taken;
    } cases[] = {{{3, 3, 4, 4, 4}, 33444, "33444"}, {{3, 3, 3, 3, 3, 3}, 333333, "333333"}, {{3, 3, 4, 4, 4}, 0, "33333"},
                 {{3, 4, 4, 4, 4}, 34444, "33333"}, {{3, 3, 5, 5, 5}, 33555, "33333"},      {{}, 334444, "33333"}};
    for (const auto& [rows, code, taken] : cases) {
        OlympusBoltSlotDataSTO record;
        record.ReelSizeInfo = rows;
        record.ReelSizeConfigId = code;
        EXPECT_EQ(ToText(OlympusBoltSlotDataSTO::CodeOf(record.Rows())), taken) << code;
    }
}

// The name is matched without regard to case. A coin with no jackpot shares its symbol with gold.
TEST(OlympusBoltRecord, KnowsACoinsSymbolByItsJackpot) {
    const std::pair<const char*, const char*> symbols[] = {
        {"", "OB_T3"}, {"Bronze", "OB_T1"}, {"silver", "OB_T2"}, {"GOLD", "OB_T3"}, {"Platinum", "OB_T4"}};
    for (const auto& [jackpot, symbol] : symbols) {
        Backend::TrailCoin coin;
        coin.Jackpot = jackpot;
        EXPECT_EQ(OlympusBoltSlotDataSTO().SymbolIdOf(coin), symbol) << jackpot;
    }
}

TEST_F(OlympusBoltTest, TheGridGrowsAndShrinksInMidSpinAndLandsOnWhatWasDrawn) {
    Enter("OlympusBolt");
    // The order makes the grid grow, lose height, lose a reel and grow again. The ways are the
    // product of the heights: 3 x 3 x 4 x 4 x 4 x 4 = 2,304 for the full grid, and 3 x 3 x 4 x 4 x
    // 4 = 576 for the tall one.
    const struct {
        const char *outcome, *heights, *ways;
    } spins[] = {{"lowGrid", "33333", "243 WAYS"},
                 {"fullGrid", "334444", "2,304 WAYS"},
                 {"wideGrid", "333333", "729 WAYS"},
                 {"lowGrid", "33333", "243 WAYS"},
                 {"tallGrid", "33444", "576 WAYS"}};
    float before = Aside();
    // Taken before the first spin, so that every shape is measured from the same place and a drift
    // over several spins would show.
    const float home = before;
    for (const auto& [outcome, heights, ways] : spins) {
        PlayOutcome(outcome);
        EXPECT_EQ(Heights(), heights);
        EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText()) << heights;
        EXPECT_EQ(TextOf("waysBadgeText"), ways);
        // The sixth reel needs room, so the frame moves 145 to the left for six reels and returns
        // for five.
        EXPECT_NEAR(Aside(), std::string_view(heights).size() == 6 ? home - 145 : home, 0.1f) << heights;
        // The frame is expanded when the last reel is four high, whatever the number of reels.
        EXPECT_EQ(Child("reelsContainer")->Get<Animator>()->GetBool("IsExpanded"), std::string_view(heights).ends_with("4"));
    }
}

TEST_F(OlympusBoltTest, CoinsFromTheFirstReelOnPayWhatTheySay) {
    Enter("OlympusBolt");
    for (const char* outcome : {"threeCoins", "platinum", "lose"}) {
        PlayOutcome(outcome);
        std::int64_t said = 0;
        for (const JsonValue& coin : Coins().Items()) {
            const std::string jackpot = coin["Jackpot"].AsText();
            // The coin shows its jackpot in capitals, while the record may spell it otherwise.
            EXPECT_EQ(SaidBy(coin), jackpot.empty() ? Values::Shown(ToText(coin["Value"].AsInt64())) : Text::ToUpper(jackpot));
            // A coin can lie on the reels without having won. It still shows its value, but it is
            // not lit and adds nothing to the sum.
            EXPECT_EQ(ViewOf(coin)->IsHighlighted(), coin["IsWon"].AsBool());
            if (coin["IsWon"].AsBool()) said += coin["Value"].AsInt64();
        }
        EXPECT_EQ(replies.Last().won, said) << outcome;
        // Makes sure that the winning outcomes do pay, since a sum of 0 would match a win of 0.
        EXPECT_EQ(said > 0, std::string_view(outcome) != "lose");
    }
}

TEST_F(OlympusBoltTest, ACoinSaysAfterTheFreeGameWhatItSaidBefore) {
    Enter("OlympusBolt");
    Ask("lastSpin");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsResultReceived(); }));
    // Gives a coin a value that no other coin has. The coin is on one of the two left reels, whose height never changes.
    const auto coin = Machine()->Data<OlympusBoltSlotDataSTO>()->CoinSymbolsInfo.Find(
        [](const auto& each) { return each->Cell().col < OlympusBoltSlotDataSTO::LowReels; });
    ASSERT_TRUE(coin);
    // The change is made only in the machine's own record, after the result has come in. The text
    // can read 7M at the end only if the coin is set again from that record.
    coin->Value = 7'000'000;
    WaitIdle();
    // SaidBy needs no more than the location, so an object with that one field is enough.
    EXPECT_EQ(SaidBy(JsonValue::Object({{"Location", coin->Location}})), "7M");
}

TEST_F(OlympusBoltTest, ACoinThatIsAJackpotIsCalledOut) {
    Enter("OlympusBolt");
    Ask("platinum");
    Spin();
    PlayUntil([] { return IsShown("callOut/sign"); });
    EXPECT_EQ(TextOf("callOut/timesText"), "PLATINUM JACKPOT!");
    const auto ribbon = [] { return Machine()->OwnerHomeView()->OwnerSceneObject().Find("jackpotText"); };
    // The ribbon belongs to the home view and may not be there at first, so it is looked up at
    // each step and tested before use.
    ASSERT_TRUE(StepUntil([&] { return ribbon() && ribbon()->IsActiveInHierarchy(); }));
    EXPECT_EQ(ribbon()->Get<Label>()->Text(), "WITH THE PLATINUM JACKPOT");
}

TEST_F(OlympusBoltTest, AWonGameHasNoMultiplierToShow) {
    Enter("OlympusBolt");
    Ask("freeGames");
    Spin();
    PlayUntil([&] { return replies.Count() == 3; });
    EXPECT_TRUE(Machine()->IsInFreeGame());
    // The container stays hidden in a game that was won, whereas the bought game below shows it.
    EXPECT_FALSE(IsShown("multiplierContainer"));
}

TEST_F(OlympusBoltTest, ABoughtGameKeepsItsMultiplierAndGridOverAResume) {
    Enter("OlympusBolt");
    Buy(2);
    Ask("fullGrid");
    PlayUntil([&] { return replies.Count() == 3; });
    EXPECT_TRUE(IsShown("multiplierContainer"));
    RestartAndResume();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsSpinning(); }));
    // The multiplier must be back as soon as the resumed spin turns, without waiting for its
    // reply.
    EXPECT_EQ(TextOf("multiplierText"), "2x");
    const std::string resumed = ToText(replies[2].record["ReelSizeConfigId"].AsInt());
    // The code has one digit for each reel, so equal lengths mean an equal number of reels. The
    // heights themselves are not compared.
    EXPECT_EQ(Heights().size(), resumed.size());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_FALSE(Child("multiplierContainer")->IsActiveInHierarchy());
}

}
}
