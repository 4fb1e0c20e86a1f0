/*
 * Cooks whole machine files and compares the table rows, texts and templates that come out with
 * what the files say. Most tests take the small machine with a few changes through Cooked; those
 * about bases and tempers build a kitchen of several files. The results are read in two ways, as
 * the kitchen's tables and as the plan that Plan makes for the server, and some tests hold the one
 * against the other. Faults are gathered as text in the kitchen, so a test that reads rows usually
 * asserts first that there are none.
 */
#include "engine/core/text/Text.h"
#include "rules/slots/WinEvaluator.h"
#include "tests/support/MachineKitchen.h"
#include "tools/cook/machines/MachineFile.h"

#include <gmock/gmock.h>

namespace Com::Velquor::Cook {
namespace {

// The title of a real machine. All its settings have default values in the code, so the machine files of these tests needn't give any.
const std::string Title = "TripleIngot";

// The changes are laid over the small machine, so a test names only what it is about. Faults are
// left for the caller to look at.
MachineKitchen Cooked(std::string_view changes, const std::string& outcomes = "{}") {
    return MachineKitchen({{Title + ".machine.jsonc", SmallMachine(changes)}, {Title + ".outcomes.jsonc", outcomes}});
}

// The symbols of a reel, put together from the rows as the client does it.
List<std::string> StripOf(const JsonValue& rows, const std::string& set, int reel) {
    // A row has a place for each reel, but reels may differ in length. Where a shorter reel has
    // ended its place is empty, and such places are skipped: a reel of 33 beside reels of 36 is
    // empty in the last three rows.
    List<std::string> strip;
    for (const auto& [id, row] : rows["SlotReelsPositions"].Members())
        if (row["SetId"] == Title + set && row["Reels"][reel] != "") strip.Add(row["Reels"][reel].AsText());
    return strip;
}

// Each mode has its own row in SlotsConfig, and the ids in it show what it shares: an id with the
// bare title belongs to the base game, one with the mode's name was made for the mode.
TEST(MachineRowsTest, AModeSharesEveryRowThatItDoesNotChange) {
    const auto kitchen = Cooked(R"({ "sets": { "Bonus": { "counts": { "Wild": 4 } } },
        "modes": { "Free": { "audio": { "MusicLoopId": "x" } }, "Bonus": { "rows": 4, "lines": "ways", "symbols": { "K": { "wild": true } } } } })");
    ASSERT_EQ(kitchen.faults, "");
    // Joins the columns into one line and shortens the title to T, so one comparison covers both
    // what a mode changed and what it must have left alone.
    const auto summary = [&](const char* mode) {
        const JsonValue& row = kitchen.tables["SlotsConfig"][Title + mode];
        const List<const char*> keys{"SlotGameMode", "AudioConfigId", "PayTableId", "LineSetId", "ReelSets", "Rows", "WildSymbols"};
        return Text::Replace(Text::Join(keys.Select([&](const char* key) { return row[key].AsText(); }), " "), Title, "T");
    };
    EXPECT_EQ(summary(""), "Standard T T T TBaseSet 3&3&3&3&3 T_Wild");
    // Only the audio differs, so only AudioConfigId has the mode's name.
    EXPECT_EQ(summary("Free"), "Free TFree T T TBaseSet 3&3&3&3&3 T_Wild");
    // The two spaces in a row are the empty LineSetId, as a mode that pays by ways has no lines.
    // The reel set named after the mode is taken without the mode asking for it.
    EXPECT_EQ(summary("Bonus"), "Bonus T TBonus  TBonusSet 4&4&4&4&4 T_Wild&T_K");
    EXPECT_EQ(kitchen.tables["SlotsPayTables"][Title + "Bonus"]["PayTableType"], "WaysMatchCount");
    EXPECT_EQ(kitchen.tables["SlotsPayTableEntries"][Title + "A4"]["RewardAmount1"], 200);
}

TEST(MachineRowsTest, StripsKeepTheirCountsStacksAndDistancesAndAreTheBackends) {
    const std::string changes = R"({ "symbols": { "Mystery": { "apart": true } } })";
    const auto kitchen = Cooked(changes);
    const Server::MachinePlan plan = kitchen.Plan(Title);
    for (int reel = 0; reel < 5; ++reel) {
        const List<std::string> strip = StripOf(kitchen.tables, "BaseSet", reel);
        // A reel turns in a circle, so the strip is written twice in a row to show stacks and
        // neighbours across its end as well.
        const std::string twice = Text::Join(strip, " ") + " " + Text::Join(strip, " ");
        EXPECT_EQ(strip.Count(), reel == 0 ? 33 : 36);
        // The first reel has no stack of three wilds, the others do.
        EXPECT_EQ(Text::Contains(twice, "T_Wild T_Wild T_Wild"), reel > 0);
        // The pattern allows for one symbol or none between two of these, so at least two others
        // must lie between them.
        EXPECT_THAT(twice, testing::Not(testing::ContainsRegex("T_(Bonus|Mystery)( [A-Za-z_]+)? T_(Bonus|Mystery)")));
        // The plan holds symbols as numbers into the pay table's list. They are turned back into
        // ids to show that server and client have the same strips.
        EXPECT_EQ(plan.reelSets[Title + "BaseSet"][reel].Select([&](int symbol) { return plan.modes[0].pays.symbols[symbol].id; }), strip);
    }
    // Cooking the same file twice must give the same strips, or a client and a server cooked apart
    // would disagree.
    EXPECT_EQ(Cooked(changes).tables, kitchen.tables);
}

TEST(MachineRowsTest, GivenStartFacesPromiseNothing) {
    // One number is the stop of all five reels: 13 shows places 13, 14 and 15 of each strip.
    const Server::MachinePlan plan = Cooked(R"({ "startFaces": [0, 13] })").Plan(Title);
    for (const int start : {0, 13})
        for (const auto& strip : plan.reelSets[Title + "BaseSet"])
            for (int row = 0; row < 3; ++row)
                EXPECT_THAT(plan.modes[0].pays.symbols[strip[start + row]].id, testing::Not(testing::AnyOf("T_Wild", "T_Bonus"))) << start;
}

TEST(MachineRowsTest, StartFacesLieOnTheStripsAndShowNoWin) {
    // The last start shows places 153 to 155, and the loop below doesn't wrap around, so the
    // strips must be at least 156 long.
    const List<int> starts{0, 3, 13, 20, 31, 47, 90, 153};
    // The doubled braces are Format's way to write a single one; only {0} is replaced.
    const Server::MachinePlan plan = Cooked(Format(R"({{ "lines": "ways", "startFaces": {0} }})", ToJson(starts))).Plan(Title);
    const Rules::WinEvaluator evaluator(plan.modes[0].pays);
    for (const int start : starts) {
        // Builds the window as a player would see it and has the game's own evaluator judge it, so
        // the test needs no rules of its own about wins.
        Rules::Face face(plan.modes[0].rows);
        for (const Rules::Cell cell : face.Cells()) face[cell] = plan.reelSets[Title + "BaseSet"][cell.col][start + cell.row];
        EXPECT_EQ(evaluator.Wins(face).Count(), 0) << start;
    }
}

TEST(MachineRowsTest, WithoutStartFacesItFindsSomeThatAreCalmOnEverySet) {
    const auto kitchen = Cooked(R"({ "lines": "ways", "sets": { "Top": {} }, "reelSets": ["Base", "Top"] })");
    const Server::MachinePlan plan = kitchen.Plan(Title);
    // The setting's value is JSON inside a text. Each face in it is a list with one stop for each
    // reel, unlike the single numbers that a machine file gives.
    const auto faces = FromJson<List<List<int>>>(kitchen.tables["Settings"][Title + "StartFaces"]["Value"].AsText());
    ASSERT_GT(faces->Count(), 1);
    for (const List<int>& stops : *faces)
        for (const auto& [id, strips] : plan.reelSets) {
            Rules::Face face(plan.modes[0].rows);
            for (const Rules::Cell cell : face.Cells()) {
                // A stop may be near the end of a strip, so the place wraps around: on a strip of
                // 33, stop 32 shows places 32, 0 and 1.
                face[cell] = strips[cell.col][(stops[cell.col] + cell.row) % strips[cell.col].Count()];
                EXPECT_THAT(plan.modes[0].pays.symbols[face[cell]].id, testing::Not(testing::AnyOf("T_Wild", "T_Bonus")));
            }
            EXPECT_EQ(Rules::WinEvaluator(plan.modes[0].pays).Wins(face).Count(), 0) << id;
        }
}

TEST(MachineRowsTest, FixedPlacesHoldTheirSymbols) {
    // Places count from 0 and hold for all reels. The respins ask for a set of their own, which
    // the rows call RespinSet.
    const auto kitchen = Cooked(R"({ "sets": { "Odd": { "at": { "5": "Bonus", "30": "Wild" } } },
        "respins": { "symbol": "Coin", "index": 47, "fillers": ["K", "Q"], "reelPrefix": "StpReel", "values": { "1": 1 } } })");
    for (int reel = 0; reel < 5; ++reel) {
        const List<std::string> respin = StripOf(kitchen.tables, "RespinSet", reel), odd = StripOf(kitchen.tables, "OddSet", reel);
        EXPECT_EQ(respin.IndexOf("T_Coin"), 47);
        // IndexOf finds the first coin only, so the count has to show that there is no second one.
        EXPECT_EQ(std::ranges::count(respin, "T_Coin"), 1);
        EXPECT_EQ(odd[5] + odd[30], "T_BonusT_Wild");
        // The reels' names count from 1, the loop from 0.
        EXPECT_TRUE(kitchen.tables["SlotReel"].Contains(Format("StpReel{0}", reel + 1)));
    }
}

TEST(MachineRowsTest, ASiblingHasItsBasesRulesUnderItsOwnNames) {
    // PeakPrize takes its base's rules with another prefix and without "J" and "kings"; null
    // removes what the base has. TripleIngot gives nothing but its base, and needs no outcomes
    // file.
    const MachineKitchen kitchen({
        {"ScorchPepperStack.machine.jsonc",
         SmallMachine(R"({ "settings": { "RedSevenSymbolId": "${A}", "YellowSevenSymbolId": "${K}" } })")},
        {"ScorchPepperStack.outcomes.jsonc", R"({ "aces": { "line": "A", "set": { "Id": "${A}" } }, "kings": { "line": "K" } })"},
        {"PeakPrize.machine.jsonc", R"({ "base": "ScorchPepperStack", "prefix": "P_", "symbols": { "J": null } })"},
        {"PeakPrize.outcomes.jsonc", R"({ "kings": null })"},
        {"TripleIngot.machine.jsonc", R"({ "base": "ScorchPepperStack" })"},
    });
    ASSERT_EQ(kitchen.faults, "");
    // The base has 8 symbols and PeakPrize 7, having dropped "J". TripleIngot gives no prefix and
    // adds none.
    EXPECT_EQ(kitchen.tables["SlotsSymbol"].Count(), 8 + 7);
    EXPECT_EQ(kitchen.tables["Settings"]["ScorchPepperStackRedSevenSymbolId"]["Value"], "T_A");
    // With "kings" removed the last outcome is "aces". Its "A" and "${A}" were written in the
    // base's file but must become P_A here, so they are resolved for the sibling and not for the
    // base.
    const Server::Step last = kitchen.Plan("PeakPrize").outcomes.Last().steps[0];
    EXPECT_EQ(last.line.ToText() + last.set.ToText(), R"(["P_A",5]{"Id":"P_A"})");
}

// The screens that all machines share read a machine's settings by the names below. The cook must write them even for a new machine, here
// "Raid", for which no C++ class declares any settings.
TEST(MachineRowsTest, ANewTitleSellsFeaturesAndSideBetsWithoutGettersOfItsOwn) {
    const MachineKitchen kitchen({{"Raid.machine.jsonc", SmallMachine(R"({ "buy": "HyperSpinInfoStr", "sideBets": [100, 200],
        "settings": { "HyperSpinInfoStr": ["8~4000", "12~6000"], "WildMultipliers": [1, 3] } })")}});
    ASSERT_EQ(kitchen.faults, "");
    const auto setting = [&](const char* name) { return kitchen.tables["Settings"][std::string("Raid") + name]["Value"].AsText(); };
    // The setting is written under another name than the file gives it, and its list becomes one
    // text joined by "&".
    EXPECT_EQ(setting("HyperSpinInfoDic"), "8~4000&12~6000");
    EXPECT_EQ(setting("AdditionalBetList"), "100&200");
    EXPECT_EQ(setting("WildMultipliersList"), "1&3");
}

TEST(MachineRowsTest, ReelsBounceByTheirMaterialButForWhatTheMachineSays) {
    // Both the material and the machine give BounceUpTimeMS. The machine's 70 wins over jelly's
    // 90, while BouncePercent comes from jelly because the machine's "reel" doesn't mention it.
    const auto kitchen = Cooked(R"({ "theme": { "material": "jelly" }, "reel": { "BounceUpTimeMS": 70 },
        "materials": { "jelly": { "BouncePercent": 0.2, "BounceUpTimeMS": 90 }, "wood": { "BouncePercent": 0.1 } } })");
    ASSERT_EQ(kitchen.faults, "");
    const JsonValue& reel = kitchen.tables["SlotReel"]["TripleIngotReel1"];
    EXPECT_EQ(reel["BouncePercent"], 0.2);
    EXPECT_EQ(reel["BounceUpTimeMS"], 70);
}

TEST(MachineRowsTest, ATemperLiesBelowAllThatAMachineAndItsBasesSay) {
    // A temper is a pair of files like a machine's. The layers are, from the bottom up, the
    // temper, the base and the machine itself. For PeakPrize the calm "win" of 2 is covered by its
    // own 4, and the calm "lose" of 1 shows through.
    const MachineKitchen kitchen({
        {"calm.machine.jsonc", R"({ "texts": { "${Title}Temper": "calm" } })"},
        {"calm.outcomes.jsonc", R"({ "lose": { "weight": 1 }, "win": { "weight": 2 } })"},
        {"angry.machine.jsonc", "{}"},
        {"angry.outcomes.jsonc", R"({ "lose": { "weight": 3 } })"},
        {"PeakPrize.machine.jsonc", SmallMachine(R"({ "temper": "calm" })")},
        {"PeakPrize.outcomes.jsonc", R"({ "win": { "weight": 4 } })"},
        {"TripleIngot.machine.jsonc", R"({ "base": "PeakPrize" })"},
        {"EmberTriple.machine.jsonc", R"({ "base": "PeakPrize", "temper": "angry" })"},
    });
    ASSERT_EQ(kitchen.faults, "");
    const auto weights = [&](const char* title) {
        std::map<std::string, double> byName;
        // An outcome that is missing would read as weight 0 below, since the map adds what it is
        // asked for, and so fail the comparison.
        for (const Server::Outcome& outcome : kitchen.Plan(title).outcomes) byName[outcome.name] = outcome.weight;
        return List<double>{byName["lose"], byName["win"]};
    };
    EXPECT_THAT(weights("PeakPrize"), testing::ElementsAre(1, 4));
    EXPECT_THAT(weights("TripleIngot"), testing::ElementsAre(1, 4)) << "a sibling has its base's temper";
    // The angry temper takes the calm one's place beneath the base: "lose" becomes 3, but "win" is
    // still PeakPrize's 4.
    EXPECT_THAT(weights("EmberTriple"), testing::ElementsAre(3, 4)) << "unless it names its own";
    // The temper's "${Title}" stands for the machine that is cooked, not for the temper or the
    // base.
    EXPECT_TRUE(kitchen.texts.contains("TripleIngotTemper"));
    // A temper that is replaced leaves nothing behind, not even its texts.
    EXPECT_FALSE(kitchen.texts.contains("EmberTripleTemper"));
}

TEST(MachineRowsTest, AMachinesNumbersStandOnceAndAllItsFilesQuoteThem) {
    // A reference may lead to another: the text quotes the outcome's scatters, which quote the
    // first of the pays, 2. Inside a text a whole list or object is written out as words, with
    // commas in large numbers.
    const auto kitchen = Cooked(R"({ "numbers": { "Lions": { "Mini": 6, "Grand": 1600 }, "Pays": [2, 0.5, 9] },
        "texts": { "Rule": "${numbers.Lions} lions pay ${numbers.Pays}; ${outcomes.nearMiss.scatters} ${Title} don't." } })",
                                R"({ "nearMiss": { "scatters": "$numbers.Pays.0" } })");
    ASSERT_EQ(kitchen.faults, "");
    EXPECT_EQ(kitchen.texts.at("Rule"), "6 and 1,600 lions pay 2, 0.5 and 9; 2 TripleIngot don't.");
    EXPECT_EQ(kitchen.Plan(Title).outcomes.Last().steps[0].scatters, 2);

    const auto textOf = [&](const char* bytes) {
        return MachineFile::TextOf(kitchen, {"Screen.template.jsonc", "game/machines/classic/TripleIngot", "", "", bytes});
    };
    // A reference that is the whole value loses its quotes and becomes the plain number 1600,
    // without a comma. "$size" is none of the machine's names and stays, as do the comment and the
    // line break.
    EXPECT_EQ(textOf("{ // $\n\"maximum\": \"$numbers.Lions.Grand\", \"text\": \"×${numbers.Pays.2}$size\", \"size\": \"$size\" }"),
              "{ // $\n\"maximum\": 1600, \"text\": \"×9$size\", \"size\": \"$size\" }");
    // The error gives the line of the template, 2, and also the place in the machine's files that
    // matches the name furthest.
    EXPECT_THAT(
        [&] { textOf("{\n\"text\": \"${numbers.Lions.Major}\" }"); },
        testing::ThrowsMessage<JsonError>("Screen.template.jsonc:2: TripleIngot's files have no \"numbers.Lions.Major\"; what comes "
                                          "nearest is at TripleIngot.machine.jsonc:1"));
}

TEST(MachineRowsTest, AWildLandsWithAShowAndAnyOtherSymbolIfItsTemplateSaysSo) {
    const auto kitchen = Cooked(R"({ "symbols": { "Coin": { "view": { "base": "purse" } } } })");
    EXPECT_EQ(kitchen.Added("T_WildSymbol.template.jsonc")["playsLanding"], true);
    const JsonValue coin = kitchen.Added("T_CoinSymbol.template.jsonc");
    EXPECT_EQ(coin["base"], "purse");
    // The keys must be absent and not merely false, as Contains finds a false one too. Anything
    // written here would stand beside what the base "purse" says.
    for (const char* ownKey : {"playsLanding", "alwaysOnTop"}) EXPECT_FALSE(coin.Contains(ownKey)) << ownKey;
}

TEST(MachineRowsTest, MistakesStopTheCook) {
    // Each case has the changes to the machine, its outcomes and a part of the fault. Line "01310"
    // fails because the window's rows are 0 to 2, and "count": [1, 2] because it ends before reel
    // 3. The hint has 10 words where 8 are allowed, and a wheel whose only wedge weighs 0 has
    // nothing to land on.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {R"({ "lnes": 9 })", "{}", "unknown key \"lnes\""},
        {R"({ "theme": { "icons": ["lantern"] } })", "{}", "machine.jsonc:1: unknown icon \"lantern\": there are jack-o-lantern"},
        {R"({ "symbols": { "A": { "look": "lantern" } } })", "{}", "machine.jsonc:1: unknown icon"},
        {R"({ "base": "TripleIngot" })", "{}", "its own base"},
        {R"({ "lines": 900 })", "{}", "lines for 5x3"},
        {R"({ "lines": ["01310"] })", "{}", "a row of the window"},
        {R"({ "symbols": { "A": { "tags": ["Royal"] } } })", "{}", "no symbol or tag \"Royal\""},
        {R"({ "symbols": { "A": { "count": [1, 2] } } })", "{}", "no value for reel 3"},
        {R"({ "sets": { "Base": { "same": true, "only": true, "counts": { "A": 16 } } }, "startFaces": [0] })", "{}",
         "a start face shows a win"},
        {R"({ "buy": "HBInfoStr" })", "{}", "\"settings\" has no \"HBInfoStr\""},
        {R"({ "windows": { "count": 2, "bySideBet": true } })", "{}", "each window needs a side-bet level"},
        {R"({ "texts": { "Hint": "${Lion}" } })", "{}", "no symbol \"Lion\""},
        {R"({ "texts": { "Hint": "${numbers.Lions}" } })", "{}", "machine.jsonc:1: TripleIngot's files have no \"numbers.Lions\""},
        {R"({ "aims": { "hint": "A LINE OF MORE THAN EIGHT SHORT WORDS IS LONG" } })", "{}", "say it in 8 words"},
        {R"({ "jackpots": { "Grand": 9 }, "aims": { "title": "", "steps": [{ "show": "A", "title": "" }] } })", "{}",
         "how to win the jackpot \"Grand\""},
        {"{}", "{\n\n\"a\": { \"fre\": 3 } }", "TripleIngot.outcomes.jsonc:3"},
        {"{}", R"({ "a": { "free": 3 } })", "no mode \"Free\""},
        {"{}", R"({ "a": { "see": { "Coin": "5~0" } } })", "no cells of the window"},
        {"{}", R"({ "a": { "jackpot": "Grand" } })", "no jackpot \"Grand\""},
        {R"({ "jackpots": { "Mini": 2, "Grand": 9 }, "cash": { "symbol": "Coin", "values": { "Mini": 1 } } })", "{}",
         "wins the jackpot \"Grand\""},
        {"{}", R"({ "a": { "respins": 3 } })", "no \"respins\""},
        {"{}", R"({ "a": { "wheel": "Mega" } })", "no wheel or wedge"},
        {R"({ "wheels": { "W": { "table": "T", "field": "F", "wedges": [{ "wheel": "W" }] } } })", "{}", "a wheel above its own"},
        {R"({ "wheels": { "W": { "table": "T", "field": "F", "wedges": [{ "pay": 9, "weight": 0 }] } } })", "{}", "can be won"},
        {R"({ "wheels": { "W": { "table": "T", "field": "F", "wedges": [{ "jackpot": "Grand" }] } } })", "{}", "no jackpot"},
        {"{}", R"({ "bigWin": null })", "the outcome \"bigWin\""},
        {R"({ "modes": { "Free": {} } })", R"({ "a": { "in": "Free" } })", "no outcome leads into"},
    };
    // Each case cooks in a new kitchen, so a fault can't be left over from the case before.
    for (const auto& [changes, outcomes, fault] : cases) EXPECT_THAT(Cooked(changes, outcomes).faults, testing::HasSubstr(fault));
}

}
}
