#include "tools/cook/run/NameCheck.h"

#include "engine/assets/DefaultRows.h"
#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/scene/Template.h"
#include "tools/cook/machines/MachineFile.h"
#include "tools/cook/machines/MachineRows.h"
#include "tools/cook/run/Harvest.h"

namespace Com::Velquor::Cook {

namespace {

bool EndsWithAny(std::string_view key, std::initializer_list<std::string_view> endings) {
    return std::ranges::any_of(endings, [&](std::string_view ending) { return key.ends_with(ending); });
}

bool NamesSound(std::string_view key) { return key == "soundId" || EndsWithAny(key, {"SoundId", "AudioId", "MusicId", "LoopId"}); }

bool IsFlag(std::string_view text) { return text == "true" || text == "false"; }

class NameChecker {
public:
    NameChecker(Harvest& harvest, const JsonValue& config) : harvest(harvest) {
        if (const JsonValue* manifest = config.Find("AudioManifest"))
            for (const JsonValue& row : manifest->Items()) sounds.insert(row["Id"].AsText());
        for (const JsonValue& row : config["AssetsManifest"].Items()) assets.insert(row["Id"].AsText());
        for (const DefaultRows& defaults : DefaultRows::All())
            if (defaults.table == std::string_view("Settings"))
                for (const JsonValue& row : defaults.make()) catalogue.emplace(row["Id"].AsText(), row["Value"].AsText());
        for (const JsonValue& row : config["Settings"].Items()) {
            settings.insert(row["Id"].AsText());
            if (row["Value"] != "") filledSettings.insert(row["Id"].AsText());
        }
    }

    void CheckRow(const Row& row) {
        if (row.table == "Settings") {
            if (NamesSound(row.fields["Id"].AsText())) CheckSounds(row, row.fields["Value"]);
            if (MachineFile::TitleOfFolder(row.source->folder).empty())
                CheckSettingRow(row, row.fields["Id"].AsText(), row.fields["Value"]);
            return;
        }
        const bool isMachineAudio = row.fields.Contains("MusicLoopId");
        for (const auto& [key, value] : row.fields.Members())
            if (key.ends_with("AssetId") && value.IsText()) CheckAsset(row, value);
            else if (NamesSound(key) || (isMachineAudio && EndsWithAny(key, {"Sound", "Sounds"}))) CheckSounds(row, value);
    }

    // Checks that the settings and sounds that a template names exist. Leaves out parameters, such as "${prizeName}", as their values are
    // known only where the template is used.
    void CheckTemplate(const Source& source, std::string_view key, const JsonValue& value) {
        if (value.IsArray())
            for (const JsonValue& item : value.Items()) CheckTemplate(source, key, item);
        if (value.IsObject() && key != "BaseButtonComponent" && key != "wire")
            for (const auto& member : value.Members()) CheckTemplate(source, member.key, member.value);
        if (!value.IsText() || value.AsText().empty()) return;

        const Origin origin{&source, value.Line()};
        const std::string title = MachineFile::TitleOfFolder(source.folder);
        if (EndsWithAny(key, {"Setting", "Settings"})) return CheckSetting(origin, title, value.AsText());
        if (Text::Contains(value.AsText(), "$")) return;
        if (NamesSound(key) || (key == "sound" && !title.empty())) CheckSounds(origin, value);
        else CheckPlayedSounds(origin, value.AsText());
    }

private:
    // Checks a setting against the defaults. The code has a default for each setting that it reads.
    void CheckSettingRow(const Row& row, const std::string& id, const JsonValue& value) {
        const auto seed = catalogue.find(id);
        if (seed == catalogue.end()) return harvest.Blame(row, Format("nothing reads a setting \"{0}\"", id));
        if (!value.IsText()) return;
        if (IsFlag(seed->second) && !IsFlag(value.AsText())) harvest.Blame(row, Format("\"{0}\" is true or false", id));
        if (Parse::Double(seed->second) && !Parse::Double(value.AsText())) harvest.Blame(row, Format("\"{0}\" is a number", id));
    }

    void CheckAsset(const Origin& origin, const JsonValue& id) {
        if (!id.AsText().empty() && !assets.contains(id.AsText()))
            harvest.Blame(origin, id, Format("there is no asset \"{0}\"", id.AsText()));
    }

    void CheckSound(const Origin& origin, const JsonValue& where, const std::string& id) {
        if (!sounds.contains(id)) harvest.Blame(origin, where, Format("there is no sound \"{0}\"", id));
    }

    void CheckSounds(const Origin& origin, const JsonValue& ids) {
        if (!ids.IsText()) return;
        for (const std::string& id : Text::Split(ids.AsText(), '&', Text::Empties::Drop)) CheckSound(origin, ids, id);
    }

    // Finds the sounds in a line such as "PlayAudioClip(coinDrop) + pulse".
    void CheckPlayedSounds(const Origin& origin, const std::string& line) {
        for (const std::string_view call : {"PlayAudio(", "PlayAudioClip("})
            for (auto at = line.find(call); at != line.npos; at = line.find(call, at)) {
                at += call.size();
                CheckSound(origin, {}, line.substr(at, line.find(')', at) - at));
            }
    }

    // Checks that a setting exists. `name` is its full id, or the id without the machine's title. Without the title, the machine to which
    // the file belongs must have a value for it. If the file belongs to no machine, any machine will do.
    void CheckSetting(const Origin& origin, const std::string& title, const std::string& name) {
        // In a template, a parameter can stand for the beginning of the name, as in "${prizeName}SoundId". Only the end is then known.
        const std::string end = name.substr(name.rfind('}') + 1);
        if (Text::Contains(end, "$")) return;
        const auto isMeant = [&](const std::string& key) {
            if (!key.ends_with(end)) return false;
            const std::string start = key.substr(0, key.size() - end.size());
            if (end != name) return start.starts_with(title);
            return title.empty() ? IsTitle(start) : start == title;
        };
        if (!settings.contains(name) && std::ranges::none_of(filledSettings, isMeant))
            harvest.Blame(origin, Format("{0} no setting \"{1}\"", title.empty() ? "machines have" : "the machine has", name));
    }

    Harvest& harvest;
    std::map<std::string, std::string> catalogue;
    std::set<std::string> assets, sounds, settings, filledSettings;
};

}

void CheckNames(Harvest& harvest, const JsonValue& config) {
    NameChecker checker(harvest, config);
    for (const Row& row : harvest.rows) checker.CheckRow(row);
    for (const Entry& entry : harvest.entries)
        if (entry.kind == Template::ResourceKind)
            checker.CheckTemplate(*entry.source, {}, JsonValue::ParseFile(entry.bytes, entry.source->path));
}

}
