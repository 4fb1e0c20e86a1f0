/*
 * Builds a machine's full description by following its chain of bases up to the root file, then
 * merging the files from the root down. Default music, symbols and ids are worked out on the
 * merged data, after which placeholders are replaced and the modes are split off as copies. The
 * order matters: placeholders need the symbols' ids, and the modes copy data that must already be
 * filled in. Other files in a machine's folder go through the same replacement, line by line. The
 * courses that cook a machine's parts are registered here too.
 */
#include "tools/cook/machines/MachineFile.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Cook {

namespace {

// The list is created on first use, so static courses in other source files can register before
// this file's own statics are set up.
std::vector<const MachineCourse*>& Courses() {
    static std::vector<const MachineCourse*> courses;
    return courses;
}

constexpr const char* OutcomesEnding = ".outcomes.jsonc";

// Whether the name after a "$" is the path of a value in the machine's files, such as "numbers.Moose.Mini". Such a path has a dot.
bool IsPath(std::string_view name) {
    // The small first letter tells a path from a symbol's name. The casts are needed because the
    // character functions are undefined for negative values.
    const auto isPart = [](unsigned char letter) { return std::isalnum(letter) || letter == '_' || letter == '.'; };
    return Text::Contains(name, ".") && std::islower(static_cast<unsigned char>(name[0])) && std::ranges::all_of(name, isPart);
}

// Writes a value as it reads in a sentence: "1,000", and all values of a list or group as "4, 9 and 15".
std::string Prose(const JsonValue& value) {
    if (!value.IsArray() && !value.IsObject()) return Format(value.Kind() == JsonKind::Whole ? "{0:n0}" : "{0}", value.AsDouble());
    List<std::string> parts =
        value.IsArray() ? value.Items().Select(Prose) : value.Members().Select([](const auto& member) { return Prose(member.value); });
    // With the last part taken off, 4, 9 and 15 leave "4, 9" to be joined by commas. A single
    // value leaves nothing and is returned alone.
    const std::string last = parts.TakeLast();
    return parts.IsEmpty() ? last : Text::Join(parts, ", ") + " and " + last;
}

// Returns the name of the next file on which a machine is based: the "base" that the last layer names or, without one, first the machine's
// "temper" ("gentle" or "wild") and then `Root`. `layers` are the machine's own file and the bases found so far.
JsonValue BaseOf(const List<JsonValue>& layers, const List<std::string>& family) {
    if (const JsonValue& base = layers.Last()["base"]; !base.IsNull()) return base;
    // The nearest layer with a "temper" decides. Once that temper's file is in the family, the
    // next call moves on to `Root`; otherwise the same file would be chosen twice.
    const int at = layers.FindIndex([](const JsonValue& layer) { return layer.Contains("temper"); });
    if (at < 0 || layers[at]["temper"].IsNull() || family.Contains(layers[at]["temper"].AsText())) return MachineFile::Root;
    return layers[at]["temper"];
}

MachineMode ModeOf(const MachineFile& machine, const std::string& name, const JsonValue& changes) {
    MachineMode mode{name, machine.title + name, machine.json};
    mode.json.Merge(changes);
    // If "rows" is a list, its length sets the number of reels. With the single number 3 and 5
    // "reels", the mode gets 3, 3, 3, 3, 3.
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
    // The layers run from the machine's own file to `Root`, in step with `family`.
    List<JsonValue> layers{own};
    const Source* nearestMachine = nullptr;
    while (family.Last() != Root) {
        const JsonValue base = BaseOf(layers, family);
        const std::string name = base.AsText();
        const Source* file = kitchen.FindSource(name + Ending);
        // A name that is already in the family would send this loop round forever.
        if (!file || family.Contains(name))
            base.Fail(Format("\"{0}\" cannot be the base: there is no such machine, or it is its own base", name));
        if (!nearestMachine && IsMachine(*file)) nearestMachine = file;
        family.Add(name);
        layers.Add(file->Json());
    }
    while (!layers.IsEmpty()) json.Merge(layers.TakeLast());
    // Goes from `Root` to the machine, so that nearer files are merged last and override the
    // others. A family member may have no outcomes file.
    for (int i = family.Count() - 1; i >= 0; --i)
        if (const Source* file = kitchen.FindSource(family[i] + OutcomesEnding)) outcomes.Merge(file->Json());
    // A machine's music is the tune named after it, such as "MoonLampMusic.tune", else the one named after its nearest base, else a stock
    // piece.
    if (JsonValue& music = json.Ensure("audio").Ensure("MusicLoopId"); music.IsNull()) {
        const std::string tuned = family.Find([&](const std::string& name) { return kitchen.FindSource(name + "Music.tune"); });
        music = (tuned.empty() ? "cheerful" : tuned) + "Music";
    }
    // This must happen before the modes are made, or free games without music of their own would
    // keep the base game's piece.
    if (JsonValue* free = json.Ensure("modes").Find("Free"))
        if (JsonValue& music = free->Ensure("audio").Ensure("MusicLoopId"); music.IsNull()) music = "featureMusic";

    // Reads the nearest machine in full, which in turn reads the one below it, to learn which
    // symbol ids exist already.
    const List<MachineSymbol> inherited = nearestMachine ? MachineFile(kitchen, *nearestMachine).symbols : List<MachineSymbol>();
    const std::string prefix = json.Contains("prefix") ? json["prefix"].AsText() : title;
    for (const auto& [name, symbol] : json["symbols"].Members()) {
        // Whether a symbol is the machine's own depends on its id alone. With the prefix "Lamp",
        // "Seven" becomes "LampSeven"; if the nearest machine has that id too, the symbol counts
        // as inherited.
        const std::string id = symbol.Contains("id") ? symbol["id"].AsText() : prefix + name;
        symbols.Add({name, id, {}, !inherited.Any([&](const MachineSymbol& other) { return other.id == id; })});
    }
    // The symbols must be listed by now, since ${Name} is looked up among them. The outcomes go
    // first, so that values which `json` takes from them are already filled in.
    FillIn(outcomes);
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

std::string MachineFile::TextOf(const Kitchen& kitchen, const Source& source) {
    const Source* file = kitchen.FindSource(TitleOfFolder(source.folder) + Ending);
    if (!file) return source.bytes;
    std::optional<MachineFile> machine;
    List<std::string> lines = Text::Split(source.bytes, '\n');
    for (int i = 0; i < lines.Count(); ++i) {
        if (!Text::Contains(lines[i], "$")) continue;
        // The machine is read only once a line has a "$", because that means loading and merging
        // its whole family.
        if (!machine) machine.emplace(kitchen, *file);
        lines[i] = machine->FilledIn(lines[i], Format("{0}:{1}", source.path, i + 1));
    }
    return Text::Join(lines, "\n");
}

void MachineFile::FillIn(JsonValue& value) const {
    if (value.IsText() && Text::Contains(value.AsText(), "$")) {
        // The text is filled in with its quotes and parsed again, so "$numbers.Win" can turn into
        // a number or a list. The new value takes over the old place for later error messages.
        JsonValue filled = JsonValue::Parse(FilledIn(value.ToText(), value.Place()));
        filled.SetPlace(value);
        value = std::move(filled);
    } else if (value.IsArray()) {
        for (JsonValue& item : value.Items()) FillIn(item);
    } else if (value.IsObject()) {
        for (auto& [key, member] : value.Members()) {
            // A key comes without its quotes, so the form that replaces a whole quoted text
            // doesn't apply here; ${…} does.
            if (Text::Contains(key, "$")) key = FilledIn(key, member.Place());
            FillIn(member);
        }
    }
}

std::string MachineFile::FilledIn(std::string text, const std::string& place) const {
    for (std::size_t at = 0; (at = text.find('$', at)) != text.npos; ++at) {
        const bool isInText = text.c_str()[at + 1] == '{', isWhole = !isInText && at > 0 && text[at - 1] == '"';
        const std::size_t start = at + 1 + isInText, end = text.find(isInText ? '}' : '"', start);
        // Any other "$", as in "costs $5", stays as it is.
        if (end == text.npos || !(isInText || isWhole)) continue;
        const std::string name = text.substr(start, end - start);
        std::string with;
        if (IsPath(name)) {
            const JsonValue& value = ValueAt(name, place);
            with = isWhole ? value.ToText() : Prose(value);
        } else if (isInText && std::isupper(static_cast<unsigned char>(name.c_str()[0]))) {
            const MachineSymbol* symbol = FindSymbol(name);
            if (!symbol && name != "Title") throw JsonError(place, Format("{0} has no symbol \"{1}\"", title, name));
            with = symbol ? symbol->id : title;
        } else continue;
        // The whole form also replaces both quotes: with the value 1000, "$numbers.Win" becomes
        // the bare number 1000, while "Win ${numbers.Win}" becomes "Win 1,000".
        text.replace(at - isWhole, end + 1 - at + isWhole, with);
    }
    return text;
}

const JsonValue& MachineFile::ValueAt(const std::string& path, const std::string& place) const {
    const List<std::string> steps = Text::Split(path, '.');
    const JsonValue *value = steps[0] == "outcomes" ? &outcomes : json.Find(steps[0]), *group = nullptr;
    for (int i = 1; value && i < steps.Count(); ++i) {
        // `group` stays one step behind `value`, so if a step fails, the error can point to the
        // last place that was found.
        group = value;
        // List items count from 0, and a step that is no number becomes -1, which is no valid
        // index.
        const int index = value->IsArray() ? Parse::Int(steps[i]).value_or(-1) : -1;
        value = !value->IsArray() ? value->Find(steps[i]) : value->Items().HasIndex(index) ? &value->Items()[index] : nullptr;
    }
    if (!value) {
        const std::string nearest = group && !group->File().empty() ? Format("; what comes nearest is at {0}", group->Place()) : "";
        throw JsonError(place, Format("{0}'s files have no \"{1}\"{2}", title, path, nearest));
    }
    return *value;
}

MachineCourse::MachineCourse(Cooker cook, std::vector<std::string_view> keys, std::vector<std::string_view> symbolKeys)
    : cook(cook), keys(std::move(keys)), symbolKeys(std::move(symbolKeys)) {
    // The list keeps the object's address, so a course must stay where it is for as long as the
    // list is used.
    Courses().push_back(this);
}

const std::vector<const MachineCourse*>& MachineCourse::All() { return Courses(); }

const JsonValue& ForReel(const JsonValue& value, int reel) {
    // `reel` counts from 0, but the message counts from 1: a list of 3 values fails for `reel` 3
    // as "reel 4".
    if (value.IsArray() && reel >= value.Count()) value.Fail(Format("there is no value for reel {0}", reel + 1));
    return value.IsArray() ? value[reel] : value;
}

}
