#include "engine/assets/DefaultRows.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "tools/cook/machines/MachineRows.h"

namespace Com::Velquor::Cook {

namespace {

using Settings = Dictionary<std::string, std::string>;

// If the name of a setting ends like this and the setting has no default, the machine's file must set it.
constexpr std::string_view NeededEndings[] = {"SymbolId", "SetId", "InfoStr", "ArrStr"};

// The default values of the settings that the game's code reads, by the settings' ids.
const Settings& Catalogue() {
    static const Settings seeds = [] {
        Settings all;
        for (const DefaultRows& defaults : DefaultRows::All())
            if (std::string_view(defaults.table) == "Settings")
                for (const JsonValue& row : defaults.make()) all.Set(row["Id"].AsText(), row["Value"].AsText());
        return all;
    }();
    return seeds;
}

// Whether the setting belongs to this machine. "SwiftPotMaxConfigId" begins with SwiftPot, too, but belongs to SwiftPotMax.
bool IsKeyOf(const std::string& title, const std::string& key) {
    if (!key.starts_with(title)) return false;
    for (std::size_t end = title.size() + 1; end < key.size(); ++end)
        if (IsTitle(key.substr(0, end))) return false;
    return true;
}

// The settings that can be worked out from other parts of the machine file.
Settings Implied(const MachineFile& machine) {
    Settings settings;
    for (const MachineMode& mode : machine.modes) settings.Set(mode.name + (mode.name.empty() ? "ConfigId" : "GameConfigId"), mode.id);
    if (const JsonValue& respins = machine.json["respins"]; !respins.IsNull()) {
        settings.Set("RespinSymbolId", machine.Symbol(respins["symbol"]).id);
        settings.Set("RespinSetId", ReelSetId(machine, "Respin"));
        int cells = 0;
        for (const int rows : machine.modes[0].rows) cells += rows;
        for (const char* key : {"MaxNumOfRespinSymbols", "MaxPotCount", "MaxOrbCount", "MaxRespinChips"}) settings.Set(key, ToText(cells));
    }
    return settings;
}

// Returns the machine's lists, such as its side bets, under the names by which the code of all machines reads them as settings. Only
// machines that declare no settings in code need them.
Settings SharedLists(const MachineFile& machine) {
    Settings lists;
    const auto add = [&](const char* getter, const JsonValue& list) {
        const JsonValue& entries = list.IsText() ? machine.json["settings"][list.AsText()] : list;
        if (!entries.IsNull()) lists.Set(getter, RowText(entries));
    };
    add("HyperSpinInfoDic", machine.json["buy"]);
    add("AdditionalBetList", machine.json["sideBets"]);
    add("WildMultipliersList", "WildMultipliers");
    add("HBSpinMultipliersArray", "HBSpinMultipliersStr");
    return lists;
}

// Reads groups of `perEntry` whole numbers each, such as "8~4000&12~6000", from a key of the machine file or from the setting that the key
// names.
List<List<std::int64_t>> NumbersOf(const MachineFile& machine, const char* key, int perEntry) {
    const JsonValue& name = machine.json[key];
    if (name.IsNull()) return {};
    const JsonValue* setting = name.IsArray() ? &name : machine.json["settings"].Find(name.AsText());
    if (!setting) name.Fail(Format("\"settings\" has no \"{0}\"", name.AsText()));
    return Text::Split(RowText(*setting), '&').Select([&](const std::string& entry) {
        const auto numbers = Text::Split(entry, '~').Select([](const std::string& text) { return Parse::Long(text).value_or(-1); });
        if (numbers.Count() != perEntry || std::ranges::min(numbers) < 0 || numbers.Last() == 0)
            setting->Fail(perEntry == 1 ? "each entry is a whole number above 0" : "each entry is \"spins~price\"");
        return numbers;
    });
}

}

void CookSettings(const MachineRows& rows, Server::MachinePlan& plan) {
    const MachineFile& machine = rows.machine;
    // If the game's code declares this machine's settings, the machine's file can only give them other values. If the code declares none,
    // the file can have any settings.
    const bool isCatalogued = Catalogue().Contains(machine.title + "ConfigId");
    const auto isKnown = [&](const std::string& name) { return !isCatalogued || Catalogue().Contains(machine.title + name); };
    Settings settings = Implied(machine);
    if (!isCatalogued) settings.Set("LoadingScreenAssetId", "GenericSlotsLoadingScreen");
    for (const auto& [name, value] : machine.json["settings"].Members()) {
        // A machine file can be based on another one, whose settings this machine may not know. So an unknown setting is a fault only if
        // the machine's own file has it.
        if (!isKnown(name) && machine.own["settings"].Contains(name))
            rows.kitchen.Report(Fault(machine.source, value.Line(), Format("the catalogue has no setting {0}{1}", machine.title, name)));
        settings.Set(name, RowText(value));
    }
    for (const auto& [name, text] : settings) {
        JsonValue value = text;
        value.SetPlace(machine.json["settings"][name]);
        if (isKnown(name)) rows.Add("Settings", machine.title + name, JsonValue::Object({{"Value", value}}));
    }
    if (!isCatalogued)
        for (const auto& [name, value] : SharedLists(machine))
            rows.Add("Settings", machine.title + name, JsonValue::Object({{"Value", value}}));

    for (const auto& [key, seed] : Catalogue()) {
        const bool isNeeded = seed.empty() && std::ranges::any_of(NeededEndings, [&](auto ending) { return key.ends_with(ending); });
        if (isNeeded && IsKeyOf(machine.title, key) && !settings.Contains(key.substr(machine.title.size())))
            rows.kitchen.Report(Fault(
                machine.source, 1, Format("\"settings\" lacks \"{0}\"; give \"\" if nothing reads it", key.substr(machine.title.size()))));
    }

    plan.settings = settings;
    for (const auto& option : NumbersOf(machine, "buy", 2)) plan.buy.Add({int(option[0]), option[1]});
    for (const auto& times : NumbersOf(machine, "buyTimes", 1)) plan.buyTimes.Add(int(times[0]));
    if (!plan.buyTimes.IsEmpty() && plan.buyTimes.Count() != plan.buy.Count()) machine.json["buyTimes"].Fail("each option needs a number");
    for (const auto& level : NumbersOf(machine, "sideBets", 1)) plan.minBets.Add(level[0]);
    if (plan.minBets.IsEmpty()) plan.minBets.Add(machine.json["minBet"].AsInt64());
}

}
