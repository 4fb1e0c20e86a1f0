#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotConfigControllers.h"
#include "tests/game/casino/TinyMachine.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;

template <class Row> List<std::string> IdsOf(const List<Ptr<Row>>& rows) {
    return rows.Select([](const Ptr<Row>& row) { return row->Id; });
}

struct SlotConfigTest : FrameworkTest {
    SlotConfigTest() {
        AddRows(TinyMachineRows);
        AddRows(R"({"EconomyItems": [{"Id": "Coins"}]})");
    }
    template <class T> static Ref<T> Table() { return GameEngine::GetConfigController<T>(); }
    static Ptr<SlotsConfigVO> Tiny() { return GameEngine::GetVO<SlotsConfigVO>("Tiny"); }
};

TEST_F(SlotConfigTest, HighRollerLevelsFollowTheRegularOnesButCountFromSixOnTheWayBack) {
    EXPECT_EQ(Tiny()->GetMultiplierFromBetLevel(4), 10);
    EXPECT_EQ(Tiny()->GetMultiplierFromBetLevel(5), 50);
    EXPECT_EQ(Tiny()->GetMultiplierFromBetLevel(0), 1);
    EXPECT_TRUE(WasLogged("Unable to find bet level: 0 for Slot Game Tiny"));

    const struct {
        GameMode mode;
        int multiplier, level;
    } cases[] = {{GameMode::Standard, 5, 3},
                 {GameMode::Standard, 50, 0},
                 {GameMode::HighRoller, 50, 6},
                 {GameMode::HighRoller, 5, 5},
                 {GameMode::TeamMiniTournaments, 100, 7},
                 {GameMode::TeamMiniTournaments, 3, 1}};
    for (const auto& [mode, multiplier, level] : cases) {
        CorvaneEngine::SetGameMode(mode);
        EXPECT_EQ(Tiny()->GetSpinMultiplierBetLevel(multiplier), level) << NameOf(mode) << " " << multiplier;
    }
}

TEST_F(SlotConfigTest, StripsSkipEmptyPlacesAndFollowANewConfiguration) {
    const auto lastStrip = [] { return IdsOf(Table<SlotReelsPositionsConfigController>()->GetPositionReelsSymbols("tinySet").Last()); };
    EXPECT_THAT(lastStrip(), ElementsAre("tinyW", "tinyW", "tinyA"));
    AddRows(R"({"SlotReelsPositions": [{"Id": "tiny4", "SetId": "tinySet", "Reels": ["", "", "tinyB"]}]})");
    EXPECT_THAT(lastStrip(), ElementsAre("tinyW", "tinyW", "tinyA", "tinyB"));
}

TEST_F(SlotConfigTest, PayEntriesAreOrderedAndFiledBySymbolOrTags) {
    EXPECT_THAT(IdsOf(Table<SlotsPayTablesConfigController>()->GetSlotPayTableVOs("tinyPays")), ElementsAre("twoA", "anyTwo", "threeA"));
    const PayEntriesByCount ofA = SlotsPayTableEntriesConfigController::GetMatchingSymbolPayEntries("Tiny", "tinyA");
    EXPECT_EQ(ofA[3]->Id, "threeA");
    EXPECT_EQ(ofA[2]->Rewards().Count(), 1) << "a reward of no amount is none";
    EXPECT_EQ(SlotsPayTableEntriesConfigController::GetMatchingTagPayEntries("Tiny", "any&any")[2]->Id, "anyTwo");
    EXPECT_TRUE(SlotsPayTableEntriesConfigController::GetMatchingSymbolPayEntries("Tiny", "tinyB").IsEmpty());

    EXPECT_TRUE(Table<SlotsPayTablesConfigController>()->GetPayTableMatchesDic("none").IsEmpty());
    ExpectError("There was no pay table found for SlotsPayTableVO [none]", 1);
}

TEST_F(SlotConfigTest, ALineSetHoldsItsRangeAndLinesEndAtMinusOne) {
    const auto lines = Table<SlotLinesSetsConfigController>()->GetSetLines("tinyLines");
    ASSERT_THAT(IdsOf(lines), ElementsAre("tinyLine1"));
    EXPECT_THAT(lines[0]->Reels, ElementsAre(1, 1, 1));
}

TEST_F(SlotConfigTest, TheTuneGoesByTheWinAtTheMinimumBet) {
    const auto tune = [](std::int64_t win, bool isJackpot = false) {
        return Table<SlotWinTunesSetsConfigController>()->GetWinTune(*Tiny(), 1000, win, 500, isJackpot)->Id;
    };
    EXPECT_EQ(tune(198), "small");
    EXPECT_EQ(tune(250), "middle");
    EXPECT_EQ(tune(250, true), "grand");
    EXPECT_EQ(tune(2), "grand") << "below every range";
    EXPECT_EQ(tune(9'000'000'000'000), "grand") << "more credits than an int holds";
}

TEST_F(SlotConfigTest, AWinLevelIncludesOnlyItsLowerBound) {
    const auto message = [](double multiplier) {
        return Table<SlotWinMessagesSetsConfigController>()->GetWinMessageVO("tiny", multiplier);
    };
    EXPECT_EQ(message(4.99).level, 0);
    EXPECT_EQ(message(5).entry->Message, "Nice");
    EXPECT_EQ(message(10).level, 2);
    EXPECT_EQ(message(10).coinsShowerAsset, "shower");
    EXPECT_FALSE(message(10).entry);
}

}
}
