#include "tools/cook/machines/MachineFile.h"

#include "engine/core/text/Text.h"

namespace Com::Velquor::Cook {

namespace {

std::vector<const MachineCourse*>& Courses() {
    static std::vector<const MachineCourse*> courses;
    return courses;
}

std::string FilledIn(const MachineFile& machine, std::string text, const JsonValue& where) {
    // Other names are left to the templates that the file gives rise to.
    for (std::size_t open = 0; (open = text.find("${", open)) != text.npos; ++open) {
        const std::size_t close = text.find('}', open);
        const std::string name = text.substr(open + 2, close - open - 2);
        if (close == text.npos || !std::isupper(static_cast<unsigned char>(name.c_str()[0]))) continue;
        const MachineSymbol* symbol = machine.FindSymbol(name);
        if (!symbol && name != "Title") where.Fail(Format("{0} has no symbol \"{1}\"", machine.title, name));
        text.replace(open, close + 1 - open, symbol ? symbol->id : machine.title);
    }
    return text;
}

MachineMode ModeOf(const MachineFile& machine, const std::string& name, const JsonValue& changes) {
    MachineMode mode{name, machine.title + name, machine.json};
    mode.json.Merge(changes);
    const JsonValue& rows = mode.json["rows"];
    for (int reel = 0; reel < (rows.IsArray() ? rows.Count() : mode.json["reels"].AsInt()); ++reel)
        mode.rows.Add(ForReel(rows, reel).AsInt());
    return mode;
}

}

bool MachineFile::IsMachine(const Source& source) { return std::isupper(static_cast<unsigned char>(source.name.front())); }

std::string MachineFile::TitleOfFolder(const std::string& folder) {
    const std::string name = folder.starts_with("game/machines/") ? Text::Split(folder, '/').At(3) : "";
    return !name.empty() && std::isupper(name.front()) ? name : "";
}

MachineFile::MachineFile(const Kitchen& kitchen, const Source& source)
    : source(source), title(source.id), family{title}, own(source.Json()) {
    List<JsonValue> layers{own};
    const Source* nearestMachine = nullptr;
    while (family.Last() != Root) {
        const JsonValue base = layers.Last()["base"];
        const std::string name = base.IsNull() ? Root : base.AsText();
        const Source* file = kitchen.FindSource(name + Ending);
        if (!file || family.Contains(name))
            base.Fail(Format("\"{0}\" cannot be the base: there is no such machine, or it is its own base", name));
        if (!nearestMachine && IsMachine(*file)) nearestMachine = file;
        family.Add(name);
        layers.Add(file->Json());
    }
    while (!layers.IsEmpty()) json.Merge(layers.TakeLast());
    // The nearest tune that is called like a machine is its music.
    const std::string tuned = json["audio"].Contains("MusicLoopId")
                                  ? ""
                                  : family.Find([&](const std::string& name) { return kitchen.FindSource(name + "Music.tune"); });
    if (!tuned.empty()) json.Merge(JsonValue::Object({{"audio", JsonValue::Object({{"MusicLoopId", tuned + "Music"}})}}));

    const List<MachineSymbol> inherited = nearestMachine ? MachineFile(kitchen, *nearestMachine).symbols : List<MachineSymbol>();
    const std::string prefix = json.Contains("prefix") ? json["prefix"].AsText() : title;
    for (const auto& [name, symbol] : json["symbols"].Members()) {
        const std::string id = symbol.Contains("id") ? symbol["id"].AsText() : prefix + name;
        symbols.Add({name, id, {}, !inherited.Any([&](const MachineSymbol& other) { return other.id == id; })});
    }
    FillIn(json);
    for (MachineSymbol& symbol : symbols) symbol.json = json["symbols"][symbol.name];

    modes.Add(ModeOf(*this, "", JsonValue::Object()));
    for (const auto& [name, changes] : json["modes"].Members()) modes.Add(ModeOf(*this, name, changes));
}

const MachineSymbol* MachineFile::FindSymbol(std::string_view name) const {
    const int at = symbols.FindIndex([&](const MachineSymbol& symbol) { return symbol.name == name; });
    return at < 0 ? nullptr : &symbols[at];
}

const MachineSymbol& MachineFile::Symbol(const JsonValue& name) const {
    const MachineSymbol* symbol = FindSymbol(name.AsText());
    if (!symbol) name.Fail(Format("{0} has no symbol \"{1}\"", title, name.AsText()));
    return *symbol;
}

void MachineFile::FillIn(JsonValue& value) const {
    if (value.IsText() && Text::Contains(value.AsText(), "${")) {
        JsonValue filled = FilledIn(*this, value.AsText(), value);
        filled.SetPlace(value);
        value = std::move(filled);
    } else if (value.IsArray()) {
        for (JsonValue& item : value.Items()) FillIn(item);
    } else if (value.IsObject()) {
        for (auto& [key, member] : value.Members()) {
            key = FilledIn(*this, key, member);
            FillIn(member);
        }
    }
}

MachineCourse::MachineCourse(Cooker cook, std::vector<std::string_view> keys, std::vector<std::string_view> symbolKeys)
    : cook(cook), keys(std::move(keys)), symbolKeys(std::move(symbolKeys)) {
    Courses().push_back(this);
}

const std::vector<const MachineCourse*>& MachineCourse::All() { return Courses(); }

const JsonValue& ForReel(const JsonValue& value, int reel) {
    if (value.IsArray() && reel >= value.Count()) value.Fail(Format("there is no value for reel {0}", reel + 1));
    return value.IsArray() ? value[reel] : value;
}

void AllowKeys(const JsonValue& object, const std::vector<std::string_view>& known) {
    for (const auto& [key, value] : object.Members())
        if (std::ranges::find(known, key) == known.end())
            value.Fail(Format("unknown key \"{0}\"; known are {1}", key, Text::Join(known, ", ")));
}

}
