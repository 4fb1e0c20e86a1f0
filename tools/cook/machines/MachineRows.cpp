/*
 * Writes a machine's table rows, its texts, its bundle settings and the plan for the backend.
 * CookRows leads through the steps: symbols first, then each mode with its pays and reels, then
 * reel sets, respins, jackpots and settings, and at last outcomes and rules. The steps share the
 * rows object, which remembers what earlier modes made so that later ones can reuse it, and the
 * plan, which they fill and read in turn. Their order is therefore fixed: strips are made with the
 * modes' pays, and outcomes are checked against the finished reel sets.
 */
#include "tools/cook/machines/MachineRows.h"

#include "engine/core/Json.h"
#include "engine/core/text/Text.h"
#include "game/CasinoGamesEnum.h"
#include "tools/cook/machines/MachineSound.h"
#include "tools/cook/machines/MachineTheme.h"
#include "tools/cook/machines/Strips.h"

namespace Com::Velquor::Cook {

namespace {

using Server::MachinePlan;
using Server::ModePlan;

constexpr const char* BaseSet = "Base";
constexpr int LastOfFirstMachines = 2;

// Says when the machine's bundle is downloaded: for the machines that a newcomer sees first, while he looks around in the lobby; for the
// others, when they are opened.
std::string BundleOf(const MachineFile& machine) {
    const JsonValue& order = machine.own["lobby"]["order"];
    // A machine without a place in the lobby counts as one of the others. The limit is included:
    // order 2 gives "LazyLoad", order 3 "OnDemand".
    const bool isAmongFirst = !order.IsNull() && order.AsInt() <= LastOfFirstMachines;
    return Format(R"({{ "storage": "CDN", "loading": "{0}", "destruction": "Auto" }})", isAmongFirst ? "LazyLoad" : "OnDemand");
}

JsonValue Fields(std::initializer_list<JsonValue::Member> members) { return JsonValue::Object(members); }

// Joins the ids of all symbols, or with a flag only of those for which the mode sets it to true.
// The flag is read from the mode, so a symbol can be wild in one mode and plain in another.
std::string IdsOf(const MachineFile& machine, const MachineMode& mode, const char* flag = nullptr) {
    List<std::string> ids;
    for (const MachineSymbol& symbol : machine.symbols)
        if (!flag || mode.json["symbols"][symbol.name][flag] == true) ids.Add(symbol.id);
    return Text::Join(ids, "&");
}

void CookSymbols(const MachineRows& rows) {
    const MachineFile& machine = rows.machine;
    for (const MachineSymbol& symbol : machine.symbols) {
        // A symbol that isn't the machine's own gets neither a row nor a text here, and other rows
        // just refer to its id.
        if (!symbol.isOwn) continue;
        const JsonValue& json = symbol.json;
        const std::string nameKey = symbol.id + "Name";
        JsonValue row =
            Fields({{"Description", nameKey}, {"SpriteAssetId", symbol.id + "Image"}, {"ReelSymbolAssetId", symbol.id + "Symbol"}});
        // The title in front makes these the same ids as in the rows for tags that CookPays adds.
        if (json.Contains("tags"))
            row.Set("Tags", Text::Join(json["tags"].Items().Select([&](const auto& tag) { return machine.title + tag.AsText(); }), "&"));
        if (json.Contains("sound")) row.Set("SymbolSoundId", json["sound"]);
        rows.Add("SlotsSymbol", symbol.id, row, json["row"]);
        rows.kitchen.AddText(machine.source, 1, nameKey, json.Contains("name") ? json["name"].AsText() : symbol.name);
    }
}

void CookReelSet(const MachineRows& rows, const std::string& id, const List<Strip>& strips, MachinePlan& plan) {
    rows.Add("SlotReelSets", id, Fields({}));
    // Goes on until the longest strip ends, and shorter strips leave an empty text at the
    // positions they lack. Strips of 30 and 32 symbols give 32 rows, the last two with one gap
    // each.
    for (int position = 0; strips.Any([&](const Strip& strip) { return strip.HasIndex(position); }); ++position) {
        JsonValue across;
        for (const Strip& strip : strips) across.Add(strip.HasIndex(position) ? rows.machine.symbols[strip[position]].id : "");
        rows.Add("SlotReelsPositions", Format("{0}{1}", id, position), Fields({{"SetId", id}, {"Position", position}, {"Reels", across}}));
    }
    // The plan keeps the strips as indexes into the machine's symbols, while the rows have ids.
    // The order of the symbols must therefore stay the same throughout.
    plan.reelSets.Set(id, strips);
}

// Makes the strips of all reel sets. A set belongs to the game mode of the same name, or else to the base game, and has as many reels and
// rows as that mode.
void CookReelSets(const MachineRows& rows, MachinePlan& plan) {
    const MachineFile& machine = rows.machine;
    for (const auto& [name, set] : machine.json["sets"].Members()) {
        // A name that isn't a mode gives -1, which becomes 0, the index of the base game.
        const int mode = std::max(0, machine.modes.FindIndex([&](const MachineMode& other) { return other.name == name; }));
        // Needs the pays of the mode, so all modes are cooked before the reel sets. The index fits
        // both lists because CookRows adds the plans in the order of the modes.
        const Rules::WinEvaluator evaluator(plan.modes[mode].pays);
        const JsonValue startFaces = name == BaseSet ? machine.json["startFaces"] : JsonValue();
        CookReelSet(rows, ReelSetId(machine, name), MakeStrips(machine, machine.modes[mode], name, set, evaluator, startFaces), plan);
    }
}

// Adds a row for each reel, and returns the rows' ids. A row lists all symbols, even those that are not on the reel's strip, as a feature
// can put any symbol anywhere.
List<std::string> CookReels(const MachineRows& rows, const MachineMode& mode, const std::string& prefix, const JsonValue& motion,
                            bool isOwner) {
    List<std::string> ids;
    for (int reel = 0; reel < mode.rows.Count(); ++reel) {
        JsonValue row = Fields({{"ReelTemplateId", rows.machine.ReelTemplateId(mode.rows[reel])}, {"Symbols", IdsOf(rows.machine, mode)}});
        // The fields of the motion are set after those of the material, so they win where both
        // have the same field.
        for (const JsonValue* fields : {&rows.machine.json["materials"][MachineTheme(rows.machine).material], &motion})
            for (const auto& [field, value] : fields->Members()) row.Set(field, ForReel(value, reel));
        // The ids are returned even if no rows are added, as a mode that shares its reels still
        // has to refer to the owner's rows. They count from 1, the reels from 0.
        ids.Add(Format("{0}{1}", prefix, reel + 1));
        if (isOwner) rows.Add("SlotReel", ids.Last(), row);
    }
    return ids;
}

void CookRespinRows(const MachineRows& rows, MachinePlan& plan) {
    const MachineFile& machine = rows.machine;
    const JsonValue& respins = machine.json["respins"];
    if (respins.IsNull()) return;
    const MachineMode& mode = machine.modes[0];
    // All reels get the same strip. Storing it in the plan also lets steps name the set "Respin".
    CookReelSet(rows, ReelSetId(machine, "Respin"), List<Strip>::Filled(mode.rows.Count(), MakeRespinStrip(machine, respins)), plan);
    // Starts from a copy of the usual motion, so "respinReel" lists only what differs during
    // respins.
    JsonValue motion = mode.json["reel"];
    motion.Merge(mode.json["respinReel"]);
    // The returned ids aren't needed, as nothing here refers to these rows. They always belong to
    // the machine, which has its respins cooked once.
    CookReels(rows, mode, machine.CellReelPrefix(), motion, true);
}

List<std::string> ReelSetsOf(const MachineFile& machine, const MachineMode& mode) {
    // Without a list of its own, a mode plays the set of the same name if there is one, or else
    // the base set.
    if (!mode.json.Contains("reelSets")) return {ReelSetId(machine, machine.json["sets"].Contains(mode.name) ? mode.name : BaseSet)};
    return mode.json["reelSets"].Items().Select([&](const JsonValue& name) {
        if (!machine.json["sets"].Contains(name.AsText())) name.Fail(Format("there is no set \"{0}\"", name.AsText()));
        return ReelSetId(machine, name.AsText());
    });
}

// Regroups reels that are listed height by height into column by column. With 3 columns, A1 A2 A3
// B1 B2 B3 becomes A1 B1 A2 B2 A3 B3.
List<std::string> ByColumn(const List<std::string>& reelsByHeight, int columns) {
    List<std::string> reels;
    for (int column = 0; column < columns; ++column)
        for (int at = column; at < reelsByHeight.Count(); at += columns) reels.Add(reelsByHeight[at]);
    return reels;
}

void CookMode(MachineRows& rows, const MachineMode& mode, ModePlan& plan) {
    const MachineFile& machine = rows.machine;
    const JsonValue& json = mode.json;
    const PayIds pays = CookPays(rows, mode, plan);
    const List<std::string> sets = ReelSetsOf(machine, mode);
    // The first set in the list is the one that the plan starts from, so the order in "reelSets"
    // has a meaning.
    plan.reelSet = sets.First();

    const std::string audio = rows.OwnerOf("audio", json["audio"], mode);
    if (audio == mode.id) rows.Add("SlotAudioConfig", audio, AudioOf(machine, mode));
    // The heights belong to the compared content, because each reel's template depends on its
    // number of rows. Modes with the same motion but other heights get reels of their own.
    const std::string reelsOwner = rows.OwnerOf("reels", JsonValue::Array({json["reel"], JsonValueOf(mode.rows)}), mode);
    List<std::string> reels = CookReels(rows, mode, reelsOwner + "Reel", json["reel"], reelsOwner == mode.id);
    // Only the base game has reels for further heights. They follow those of the usual height,
    // which is the order that ByColumn expects.
    if (mode.name.empty())
        for (const int height : machine.FurtherHeights()) {
            const MachineMode taller{.json = json, .rows = List<int>::Filled(mode.rows.Count(), height)};
            reels.AddRange(CookReels(rows, taller, Format("{0}Of{1}Reel", mode.id, height), json["reel"], true));
        }
    if (json["heightsByColumn"] == true) reels = ByColumn(reels, mode.rows.Count());

    // Modes with other names than these two still get a row, but with "None" as their game mode.
    const bool isPlayed = mode.name == "Free" || mode.name == "Bonus";
    // The mode's "config" is merged in last, so it can replace any of these fields.
    rows.Add("SlotsConfig", mode.id,
             Fields({{"GameEnum", machine.title + "Slots"},
                     {"SlotGameMode", mode.name.empty() ? "Standard"
                                      : isPlayed        ? mode.name
                                                        : "None"},
                     {"AssetId", machine.title + "Scene"},
                     {"CompetitiveGameInfoId", machine.title},
                     {"AudioConfigId", audio},
                     {"HasProgressives", machine.json["jackpots"].Count() > 0},
                     {"PayTableId", pays.table},
                     {"LineSetId", pays.lineSet},
                     {"WildSymbols", IdsOf(machine, mode, "wild")},
                     {"ScatterSymbols", IdsOf(machine, mode, "scatter")},
                     {"ReelSets", Text::Join(sets, "&")},
                     {"MinBet", machine.json["minBet"]},
                     {"Reels", Text::Join(reels, "&")},
                     {"Rows", Text::Join(mode.rows, "&")},
                     {"Multipliers", RowText(machine.json["multipliers"])},
                     {"HighRollerMultipliers", RowText(machine.json["highRollerMultipliers"])}}),
             json["config"]);
}

void CookRows(Kitchen& kitchen, const MachineFile& machine) {
    if (!IsTitle(machine.title)) throw Fault(machine.source, 1, "game/CasinoGamesEnum.cpp has no game of this title");
    MachineRows rows(kitchen, machine);
    MachinePlan plan{.title = machine.title, .family = machine.family};
    ReadContent(machine.json["multipliers"], plan.multipliers);
    ReadContent(machine.json["highRollerMultipliers"], plan.highRollerMultipliers);
    ReadContent(machine.json["numbers"], plan.numbers);
    ReadContent(machine.json["leastReturn"], plan.leastReturn);
    ReadContent(machine.json["leastWin"], plan.leastWin);

    CookSymbols(rows);
    // Adds the plans in the order of the machine's modes, since later steps use one index for both
    // lists.
    for (const MachineMode& mode : machine.modes)
        CookMode(rows, mode, plan.modes.Add({.name = mode.name, .id = mode.id, .rows = mode.rows}));
    CookReelSets(rows, plan);
    CookStartFaces(rows, plan, ReelSetsOf(machine, machine.modes[0]));
    CookRespinRows(rows, plan);
    CookJackpots(rows, plan);
    CookSettings(rows, plan);
    // Each row goes into the plan and into the tables, so that the backend has the same values as
    // the rows.
    for (const auto& [table, byId] : machine.json["tables"].Members())
        for (const auto& [id, row] : byId.Members()) rows.Add(table, id, plan.tables.Ensure(table).Set(id, row));
    // Adds a text only if the machine's own file has it or its key contains the title. Others are
    // passed over.
    for (const auto& [key, text] : machine.json["texts"].Members())
        if (machine.own["texts"].Contains(key) || Text::Contains(key, machine.title))
            kitchen.AddText(machine.source, 1, key, text.AsText());
    // Comes after the reel sets, respins, jackpots and settings, as each outcome is checked
    // against them.
    PlanOutcomes(rows, plan);
    CookRules(rows, plan);
    // Has to follow the last step that changes the plan, because it is written out here as it
    // stands.
    kitchen.AddSource(machine.source, machine.title + ".server.json", ToJson(plan));
    // A bundle file that already exists is kept; the default is made only if there is none.
    if (const std::string bundle = machine.title + ".bundle.jsonc"; !kitchen.FindSource(bundle))
        kitchen.AddSource(machine.source, bundle, BundleOf(machine));
}

// The first list has the keys of the machine and its modes, the second those of a symbol.
const MachineCourse rowsCourse(CookRows, {"minBet",      "multipliers", "highRollerMultipliers",
                                          "lines",       "tags",        "combinations",
                                          "sets",        "reelSets",    "startFaces",
                                          "reel",        "respinReel",  "audio",
                                          "config",      "jackpots",    "settings",
                                          "texts",       "buy",         "sideBets",
                                          "respins",     "fields",      "replaces",
                                          "windows",     "sticky",      "state",
                                          "luck",        "heights",     "heightsByColumn",
                                          "tables",      "cash",        "numbers",
                                          "leastReturn", "leastWin",    "buyTimes"},
                               {"name", "count", "stack", "pays", "wild", "scatter", "blank", "multiplier", "like", "counts", "tags",
                                "most", "apart", "sound", "row"});

}

// The changes are merged before the id is put in front, so "Id" is the first field of the row
// whatever they contain.
void MachineRows::Add(std::string_view table, const std::string& id, JsonValue fields, const JsonValue& changes) const {
    if (!changes.IsNull()) fields.Merge(changes);
    fields.Members().Insert(0, {"Id", id});
    kitchen.AddRow(machine.source, 1, table, std::move(fields));
}

// Returns the id of the first mode that came with the same content for the same purpose, or makes
// this mode the owner. Callers compare the result with their own id and write rows only if they
// match. If the base game and "Free" have equal lines, both get the id of the mode that was cooked
// first.
const std::string& MachineRows::OwnerOf(std::string_view what, const JsonValue& content, const MachineMode& mode) {
    const int at = made.FindIndex([&](const Made& earlier) { return earlier.what == what && earlier.content == content; });
    return (at >= 0 ? made[at] : made.Add({what, content, mode.id})).owner;
}

bool IsTitle(const std::string& name) { return Corvane::GameOf(name) != Corvane::CasinoGamesEnum::None; }

// A set can choose its id in the file. Otherwise the title "Foo" and the name "Base" give
// "FooBaseSet". This also works for a name that "sets" doesn't have, such as "Respin".
std::string ReelSetId(const MachineFile& machine, std::string_view name) {
    const JsonValue& id = machine.json["sets"][name]["id"];
    return id.IsNull() ? Format("{0}{1}Set", machine.title, name) : id.AsText();
}

}
