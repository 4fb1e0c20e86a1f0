/*
 * Fills the info screen from table rows and reads back the texts, symbols, line cells and page
 * dots that a player would see. `InfoScreenTest` brings rows of its own for a machine with lines
 * and one with ways, so each expected text can be worked out from them. `MachineInfoTest` opens
 * the screen in real machines, where pays must follow the bet that is set at the moment.
 */
#include "game/slots/info/BaseSlotsInfoScreenView.h"

#include "engine/ui/controls/Toggle.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/Play.h"
#include "tests/support/UITest.h"

namespace Com::Velquor::Corvane {
namespace {

class InfoScreenTest : public UITest {
protected:
    InfoScreenTest() {
        // The entries are out of order on purpose of the checks below: the screen has to sort
        // them, leave out a pay of 0 and tell fixed amounts from multiples of the bet.
        AddRows(R"({
            "SlotsConfig": [
                {"Id": "Lined", "GameEnum": "Lined", "MinBet": 50, "PayTableId": "Pays", "LineSetId": "Two", "Rows": "3&3&3&3&3", "WildSymbols": "Gem"},
                {"Id": "Ways", "GameEnum": "Ways", "MinBet": 50, "PayTableId": "WaysPays", "Rows": "3&4&3"}],
            "SlotsSymbol": [{"Id": "Gem", "SpriteAssetId": "gem"}, {"Id": "Star", "SpriteAssetId": "star"}],
            "SlotsPayTables": [{"Id": "Pays", "PayTableType": "MatchCount"}, {"Id": "WaysPays", "PayTableType": "WaysMatchCount"}],
            "SlotsPayTableEntries": [
                {"Id": "Star4", "ParentTable": "Pays", "MatchSymbol": "Star", "MatchCount": 4, "RewardAmount1": 0},
                {"Id": "Star3", "ParentTable": "Pays", "MatchSymbol": "Star", "MatchCount": 3, "RewardAmount1": 7},
                {"Id": "Gem4", "ParentTable": "Pays", "MatchSymbol": "Gem", "MatchCount": 4, "RewardAmount1": 20, "IsMultiplier": true},
                {"Id": "Gem5", "ParentTable": "Pays", "MatchSymbol": "Gem", "MatchCount": 5, "RewardAmount1": 5000},
                {"Id": "Mixed", "ParentTable": "Pays", "SymbolsCombination": "Gem&Star&Gem", "RewardAmount1": 800}],
            "SlotLinesSets": [{"Id": "Two", "Tag": "Info", "StartIndex": 1, "EndIndex": 2}],
            "SlotsLines": [{"Id": "Info1", "LinesSetTag": "Info", "LineNumber": 1, "Reels": [1, 0, 2]},
                           {"Id": "Info2", "LinesSetTag": "Info", "LineNumber": 2, "Reels": [0, 0, 0, 0, 0]}]})");
    }

    Ref<SceneObject> Open(const char* configId) {
        const Ref<SceneObject> screen = Instantiate(R"({"base": "screen", "children": {"info": {"base": "infoScreen", "active": true}}})");
        // Filled twice, because tiles left over from the first time would show up doubled in the
        // texts.
        for (int times = 0; times < 2; ++times) screen->GetInChildren<BaseSlotsInfoScreenView>()->Populate(configId, nullptr, 50);
        StepSeconds(0.5);
        return screen;
    }

    static std::string TextsOf(const Ref<SceneObject>& object) {
        return Text::Join(object->GetAllInChildren<Label>().Select([](const Ref<Label>& label) { return label->Text(); }), "|");
    }

    // Gives one character for each page dot, with a star for the page that is open.
    static std::string Dots(const Ref<SceneObject>& screen) {
        std::string dots;
        for (const auto& dot : screen->GetAllInChildren<PaginationButtonView>()) dots += dot->Toggle()->IsOn() ? '*' : '.';
        return dots;
    }
};

TEST_F(InfoScreenTest, FillsItsPagesFromTheRows) {
    const Ref<SceneObject> screen = Open("Lined");
    // Gem comes first, with its counts 5 and 4 and then their pays: 5,000 is a fixed amount, 1,000
    // is 20 times the bet of 50. The mixed combination pays 800. Star keeps just its 3 for 7, as
    // its 4 pays nothing.
    EXPECT_EQ(TextsOf(screen->Find("payTable/grid")), "5|4|5,000|1,000|800|3|7");
    EXPECT_EQ(screen->Find("payCombinationTile/symbols")->ChildCount(), 3);
    EXPECT_THAT(TextsOf(screen->Find("payTable/note")), testing::HasSubstr("bet of 50"));
    EXPECT_EQ(TextsOf(screen->Find("payLines/grid")), "LINE 1|LINE 2");
    EXPECT_THAT(TextsOf(screen->Find("rules/grid")), testing::AllOf(testing::HasSubstr("2 lines"), testing::HasSubstr("WILD")));

    std::string cells;
    for (const Ref<Image>& cell : screen->Find("payLineTile/reels")->GetAllInChildren<Image>())
        cells += cell->GetColor().r > 0.9f ? '#' : '.';
    EXPECT_EQ(cells, ".#.#....#......");
}

TEST_F(InfoScreenTest, AWaysMachineHasNoLinesPageAndTheDotsFollowThePage) {
    const Ref<SceneObject> screen = Open("Ways");
    // The reels have 3, 4 and 3 rows, and 3 x 4 x 3 is 36.
    EXPECT_THAT(TextsOf(screen->Find("rules/grid")), testing::HasSubstr("36 ways"));
    // Two dots stand for the pays and the rules, as this machine has no line set to fill a third
    // page.
    EXPECT_EQ(Dots(screen), "*.");
    Tap("PaginationButton1/button");
    EXPECT_EQ(Dots(screen), ".*");
    Tap("previousButton");
    EXPECT_EQ(Dots(screen), "*.");
    Tap("backButton");
    EXPECT_FALSE(screen->Find("info")->IsActive());
}

TEST_F(InfoScreenTest, AnIndexedTileLinesUpWithTheSharedColumn) {
    const Ref<SceneObject> table = Instantiate(R"({
        "component": "BasePayTableView", "hasIndexedTiles": true, "matchesTextTemplate": "payCount",
        "children": {"matchesParent": {}, "tiles0": {
            "component": "BasePayTableTileView", "symbolVoId": "Gem", "isIndexed": true, "maxEntries": 3, "doNotUseCommas": true,
            "payoutTextTemplate": "payAmount", "children": {"payoutParent": {}}}}})");
    table->Get<BasePayTableView>()->Populate("Lined");
    // The shared column gives 3, 4 and 5. Gem has no pay for 3, so a dash keeps its place and 1000
    // and 5000 stay level with their counts. The 1000 is 20 times the machine's minimum bet of 50.
    EXPECT_EQ(TextsOf(table), "3|4|5|-|1000|5000");
}

struct MachineInfoTest : MachineFixture {
    // Opens the info screen, collects the texts of one page and closes the screen again, so that
    // the caller can change the bet or read another page next. The texts are taken while the
    // screen is still open.
    static List<std::string> Read(const char* page) {
        Tap("infoButton");
        const auto labels = Machine()->OwnerSceneObject().Find(page)->GetAllInChildren<Label>();
        const List<std::string> texts = labels.Select([](const Ref<Label>& label) { return label->Text(); });
        Play("wait 1s \n tap infoScreenView/backButton \n wait gone infoScreenView");
        return texts;
    }
};

TEST_F(MachineInfoTest, PaysFollowTheBetAndRulesGiveTheNumbersOfTheOutcomes) {
    Enter("MaskedRider");
    EXPECT_THAT(Read("payTable"), testing::IsSupersetOf({"50,000", "Pays are shown for your current bet of 1,000."}));
    ChangeBet(1);
    // The same pay is 50 times the bet both times: 50,000 at 1,000 and 125,000 at 2,500.
    EXPECT_THAT(Read("payTable"), testing::IsSupersetOf({"125,000", "Pays are shown for your current bet of 2,500."}));
    EXPECT_THAT(Read("rules"), testing::IsSupersetOf({"BONUS", "3 of them anywhere win 8 free spins. In the free spins, 3 add 5 more.",
                                                      "Bronze pays 10 times your bet, Silver 25, Gold 100, Platinum 1,000."}));
}

TEST_F(MachineInfoTest, AJackpotStandsBesideTheWayToWinIt) {
    Enter("MooseMax");
    EXPECT_THAT(Read("infoScreenView/jackpots"),
                testing::IsSupersetOf({"16 GOLDEN MOOSE", "GRAND", "11 GOLDEN MOOSE", "MAJOR", "25,000", "MINI", "6,000"}));
    ChangeBet(1);
    // One step up in the bet multiplies the pay by 2.5, from 25,000 to 62,500.
    EXPECT_THAT(Read("infoScreenView/jackpots"), testing::Contains("62,500"));
}

TEST_F(MachineInfoTest, AMachinesOwnTileListsWhatCountsButPaysNothing) {
    Enter("SleuthSpin");
    // Exactly one tile shows dashes in place of a pay.
    EXPECT_EQ(Read("payTable").Count([](const std::string& text) { return text == "---"; }), 1);
}

}
}
