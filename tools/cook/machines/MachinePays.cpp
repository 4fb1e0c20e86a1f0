/*
 * Works out what a mode pays: its lines or ways, the rules of its symbols, and the amounts for
 * symbols, tags and combinations. The result goes two ways, into the mode's plan, from which wins
 * are evaluated, and into table rows. Lines come first, because combinations and the type of the
 * pay table depend on whether there are any. Modes with equal content share a line set or pay
 * table: the first one owns it and writes its rows, and the others only take over its id.
 */
#include "engine/core/Json.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "tools/cook/machines/MachineRows.h"

namespace Com::Velquor::Cook {

namespace {

using Rules::PayLine;
using Rules::PayRule;
using Rules::PayRules;

constexpr const char* LineFamilies = "payLines.rows.jsonc";
constexpr const char* Currency = "Coins";
// How many scatters a spin shows at most, unless its outcome asks for more. Three of them start a feature.
constexpr int MostScatters = 2;

JsonValue SharedLines(const MachineRows& rows) {
    const Source* file = rows.kitchen.FindSource(LineFamilies);
    if (!file) throw Fault(rows.machine.source, 1, Format("{0} is missing", LineFamilies));
    return file->Json()["SlotsLines"];
}

// Machines whose windows have the same shape share a family of pay lines. Returns the family's first lines, as many as the mode's "lines"
// says.
List<PayLine> FamilyLines(const MachineRows& rows, const MachineMode& mode, const std::string& family) {
    // A family lists its lines under numbers, and those up to `count` are taken in the file's
    // order. With 20, a line numbered 21 is left out.
    const JsonValue shared = SharedLines(rows), &count = mode.json["lines"];
    List<PayLine> lines;
    for (const auto& [id, line] : shared.Members())
        if (line["LinesSetTag"] == family && line["LineNumber"].AsInt() <= count.AsInt()) ReadContent(line["Reels"], lines.Add({id}).rows);
    if (lines.Count() != count.AsInt())
        count.Fail(Format("{0} has only {1} lines for {2}; list the lines here", LineFamilies, lines.Count(), family));
    return lines;
}

// Each text has one digit per reel, the row that the line crosses there: "01210" gives the rows 0,
// 1, 2, 1 and 0.
List<PayLine> OwnLines(const MachineRows& rows, const MachineMode& mode, const std::string& family) {
    const JsonValue shared = SharedLines(rows);
    List<PayLine> lines;
    for (const JsonValue& digits : mode.json["lines"].Items()) {
        PayLine line{Format("{0}Line{1}", family, lines.Count() + 1)};
        for (const char digit : digits.AsText()) line.rows.Add(digit - '0');
        // Runs to the longer of the two, so that a line with too few digits fails as well as one
        // with too many. A missing digit reads as -1.
        for (int reel = 0; reel < std::max(line.rows.Count(), mode.rows.Count()); ++reel)
            if (line.rows.At(reel, -1) < 0 || line.rows[reel] >= mode.rows.At(reel))
                digits.Fail("a line has a row of the window for each reel");
        // Borrows the colors of the shared lines in turn and starts over at their end: with 50
        // shared lines, the 51st line gets the color of the first.
        const JsonValue& color = shared.Members()[lines.Count() % shared.Count()].value["LineColor"];
        // The family is the id of the mode that owns the lines. Another mode with the same lines
        // writes no rows, but still needs them in its rules.
        if (family == mode.id)
            rows.Add(
                "SlotsLines", line.id,
                JsonValue::Object(
                    {{"LinesSetTag", family}, {"LineNumber", lines.Count() + 1}, {"LineColor", color}, {"Reels", JsonValueOf(line.rows)}}));
        lines.Add(line);
    }
    return lines;
}

std::string CookLines(MachineRows& rows, const MachineMode& mode, PayRules& rules) {
    const JsonValue& lines = mode.json["lines"];
    // Leaves the rules without lines, which CookPays takes as the sign for ways.
    if (lines == "ways") return "";
    // Takes the shortest reel as the height: five reels with 3, 4, 4, 4 and 3 rows give "5x3".
    const std::string window = Format("{0}x{1}", mode.rows.Count(), std::ranges::min(mode.rows));
    // The window is part of the compared content, since the same "lines" mean other lines in
    // another window. Lines of the machine's own form a family named after their owner, shared
    // ones a family named after the window.
    const std::string id = rows.OwnerOf("lines", JsonValue::Array({lines, window}), mode), family = lines.IsArray() ? id : window;
    rules.lines = lines.IsArray() ? OwnLines(rows, mode, family) : FamilyLines(rows, mode, family);
    if (rules.lines.IsEmpty()) lines.Fail("a machine has lines, or \"ways\"");
    if (id == mode.id)
        rows.Add("SlotLinesSets", id, JsonValue::Object({{"Tag", family}, {"StartIndex", 1}, {"EndIndex", rules.lines.Count()}}));
    return id;
}

// Adds what a symbol pays. `pays` is an object with the amount for each number of symbols, or a list: on five reels, [20, 100, 500] pays 20
// for three symbols, 100 for four and 500 for five.
void AddPays(PayRules& rules, const std::string& name, const std::string& match, const JsonValue& pays, int reels) {
    const auto add = [&](int count, const JsonValue& amount) {
        // Also catches a key that is no number, as it arrives as 0, and a list longer than the
        // reels: six amounts on five reels would start at the count 0.
        if (count < 1 || amount.AsInt64() < 0) amount.Fail("a pay needs a count from 1 and an amount from 0");
        rules.pays.Add({.id = Format("{0}{1}", name, count), .match = match, .count = count, .amount = amount.AsInt64()});
    };
    if (pays.IsObject())
        for (const auto& [count, amount] : pays.Members()) add(Parse::Int(count).value_or(0), amount);
    else
        for (int i = 0; i < pays.Count(); ++i) add(reels - pays.Count() + 1 + i, pays[i]);
}

// Symbols go first, so a symbol hides a tag of the same name. The id of a tag is the title and the
// name, in the same form as in the rows for tags and in their pays.
std::string SymbolOrTag(const MachineFile& machine, const std::string& name, const JsonValue& where) {
    if (const MachineSymbol* symbol = machine.FindSymbol(name)) return symbol->id;
    if (!machine.json["tags"].Contains(name)) where.Fail(Format("{0} has no symbol or tag \"{1}\"", machine.title, name));
    return machine.title + name;
}

Rules::SymbolRule RuleOf(const MachineFile& machine, const std::string& id, const JsonValue& json) {
    Rules::SymbolRule rule{.id = id, .isWild = json["wild"] == true, .isScatter = json["scatter"] == true};
    for (const JsonValue& tag : json["tags"].Items()) rule.tags.Add(SymbolOrTag(machine, tag.AsText(), tag));
    if (json.Contains("like")) rule.like = machine.Symbol(json["like"]).id;
    ReadContent(json["multiplier"], rule.multiplier);
    ReadContent(json["counts"], rule.counts);
    return rule;
}

void CookEntry(const MachineRows& rows, const std::string& table, const PayRule& pay, int order) {
    const auto isSymbol = [&](const std::string& id) {
        return rows.machine.symbols.Any([&](const MachineSymbol& symbol) { return symbol.id == id; });
    };
    JsonValue row = JsonValue::Object(
        {{"ParentTable", table}, {"Order", order}, {"MatchCount", pay.count}, {"RewardId1", Currency}, {"RewardAmount1", pay.amount}});
    // The column depends on what the ids are. A single tag or a "*" among the names makes a
    // combination one of tags, as neither is the id of a symbol.
    if (pay.combination.IsEmpty()) row.Set(isSymbol(pay.match) ? "MatchSymbol" : "TagsCombination", pay.match);
    else row.Set(pay.combination.All(isSymbol) ? "SymbolsCombination" : "TagsCombination", Text::Join(pay.combination, "&"));
    rows.Add("SlotsPayTableEntries", pay.id, row);
}

}

PayIds CookPays(MachineRows& rows, const MachineMode& mode, Server::ModePlan& plan) {
    const MachineFile& machine = rows.machine;
    PayRules& rules = plan.pays;
    const std::string lineSet = CookLines(rows, mode, rules);

    for (const MachineSymbol& symbol : machine.symbols) {
        const JsonValue& json = mode.json["symbols"][symbol.name];
        const bool isScatter = rules.symbols.Add(RuleOf(machine, symbol.id, json)).isScatter;
        AddPays(rules, symbol.name, symbol.id, json["pays"], mode.rows.Count());
        // Only scatters and symbols with "most" get a limit. A scatter without "most" gets 2, one
        // short of the three that start a feature.
        if (json.Contains("most") || isScatter) plan.most.Set(symbol.id, json.Contains("most") ? json["most"].AsInt() : MostScatters);
    }
    for (const auto& [name, tag] : mode.json["tags"].Members()) {
        AllowKeys(tag, {"pays", "picture"});
        AddPays(rules, name, machine.title + name, tag["pays"], mode.rows.Count());
        // The id of a tag doesn't contain the mode, so only the base game writes the row; further
        // modes would add the same one again.
        if (mode.name.empty())
            rows.Add("SlotsSymbolTags", machine.title + name,
                     JsonValue::Object({{"AssetId", machine.Symbol(tag["picture"]).id + "Image"}}));
    }
    for (const auto& [text, amount] : mode.json["combinations"].Members()) {
        const List<std::string> names = Text::Split(text, ' ', Text::Empties::Drop);
        // A combination may be shorter than the line, but it can't be longer, and it needs lines
        // to lie on.
        if (rules.lines.IsEmpty() || names.Count() > mode.rows.Count())
            amount.Fail("a combination lies on a line, with a name for each reel");
        // The id can't keep the "*", so "A * B" becomes "AAnyB", while the combination itself
        // still has the "*".
        rules.pays.Add(
            {.id = Text::Replace(Text::Join(names, ""), "*", "Any"),
             .count = names.Count(),
             .combination = names.Select([&](const std::string& name) { return name == "*" ? name : SymbolOrTag(machine, name, amount); }),
             .amount = amount.AsInt64()});
    }

    const char* type = rules.lines.IsEmpty() ? "WaysMatchCount" : mode.json["combinations"].Count() > 0 ? "MatchCombination" : "MatchCount";
    // Compares the pays while their ids are still free of a table's name. With the prefix of the
    // next step, two modes with equal pays would never match.
    const std::string table = rows.OwnerOf("pays", JsonValue::Array({type, ToJson(rules.pays)}), mode);
    // Done for modes that share a table too, so that the ids in their plans are those of the
    // owner's rows.
    for (PayRule& pay : rules.pays) pay.id = table + pay.id;
    if (table != mode.id) return {table, lineSet};
    rows.Add("SlotsPayTables", table, JsonValue::Object({{"PayTableType", type}, {"RewardType", "Static"}, {"LinesPayType", "Highest"}}));
    for (int i = 0; i < rules.pays.Count(); ++i) CookEntry(rows, table, rules.pays[i], i);
    return {table, lineSet};
}

}
