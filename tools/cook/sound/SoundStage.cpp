#include "engine/core/text/Format.h"
#include "tools/cook/Stage.h"
#include "tools/cook/sound/Tune.h"

#include <algorithm>
#include <map>
#include <mutex>

namespace Com::Velquor::Cook {

namespace {

struct Declared {
    const Source* source;
    int line;
    SoundRecipe recipe;
    std::string original; // for an alias, the sound whose recording it plays
    JsonValue changes;    // what an alias changes about that sound, such as its volume
};

// Records the sounds and tunes and lists them in the audio manifest. An alias is only a row that points at another's recording.
class SoundStage : public Stage {
public:
    std::vector<std::string> Endings() const override { return {".sounds.jsonc", ".tune"}; }

    void CookBundle(Kitchen& kitchen, const std::string&, const std::vector<const Source*>& sources) override {
        std::call_once(isRead, [&] { ReadAll(kitchen); });
        std::vector<std::string> ids;
        for (const auto& [id, sound] : sounds)
            if (std::ranges::count(sources, sound.source)) ids.push_back(id);
        std::vector<JsonValue> rows(ids.size());
        kitchen.ForEach(ids.size(), [&](std::size_t i) {
            Attempt(kitchen, *sounds.at(ids[i]).source, sounds.at(ids[i]).line, [&] { rows[i] = Cook(kitchen, ids[i]); });
        });
        // The sounds were recorded in parallel. Their rows are added afterwards, one by one, so that each run gives the same order.
        for (std::size_t i = 0; i < ids.size(); ++i)
            if (const Declared& sound = sounds.at(ids[i]); !rows[i].IsNull())
                kitchen.AddRow(*sound.source, sound.line, "AudioManifest", rows[i]);
    }

private:
    static void Attempt(Kitchen& kitchen, const Source& source, int line, const std::function<void()>& work) {
        CookReporting(kitchen, source, [&] {
            try {
                work();
            } catch (const SoundError& error) {
                throw Fault(source, line + error.line - 1, error.what());
            }
        });
    }

    // Reads the sounds of all bundles, since an alias may name a sound of another bundle.
    void ReadAll(Kitchen& kitchen) {
        for (const Source* source : kitchen.Sources(".tune"))
            Attempt(kitchen, *source, 1, [&] {
                if (const SoundRecipe recipe = ReadTune(source->bytes); !recipe.isScore) Declare(source->id, {source, 1, recipe});
            });
        for (const Source* source : kitchen.Sources(".sounds.jsonc")) {
            Attempt(kitchen, *source, 1, [&] {
                for (const JsonValue file = source->Json(); const JsonValue::Member& member : file.Members())
                    Attempt(kitchen, *source, member.value.Line(), [&] { Declare(member.key, Read(kitchen, *source, member.value)); });
            });
        }
    }

    void Declare(const std::string& id, const Declared& sound) {
        auto [entry, isNew] = sounds.try_emplace(id, sound);
        if (!isNew) throw SoundError("the sound \"" + id + "\" is also in " + entry->second.source->path);
    }

    Declared Read(const Kitchen& kitchen, const Source& source, const JsonValue& json) {
        Declared sound{&source, json.Line()};
        if (json.IsText()) {
            sound.original = json.AsText();
        } else if (json.Contains("as")) {
            AllowKeys(json, {"as", "channel", "volume", "loop"});
            sound.original = json["as"].AsText();
            sound.changes = json;
        } else if (json.Contains("tune")) {
            AllowKeys(json, {"tune", "instruments", "semitones", "tempo", "channel", "volume", "isShared"});
            sound.recipe = Arranged(kitchen, json);
            Change(sound.recipe, json);
            if (json["isShared"] == true) sound.original = RecordOnce(kitchen, json, sound.recipe);
        } else {
            AllowKeys(json, {"synth", "notes", "effects", "length", "loudness", "channel", "volume", "loop"});
            if (json.Contains("notes")) sound.recipe = ReadTune(json["notes"].AsText());
            for (const JsonValue& layer : json["synth"].Items()) sound.recipe.layers.push_back(layer.AsText());
            if (sound.recipe.layers.empty() && sound.recipe.midi.empty()) throw SoundError("a sound needs \"synth\", \"notes\" or \"as\"");
            if (json.Contains("notes") && json.Contains("loop")) throw SoundError("notes say \"loop\" themselves");
            if (json.Contains("effects")) sound.recipe.effects = json["effects"].AsText();
            if (json.Contains("loudness")) sound.recipe.loudness = json["loudness"].AsDouble();
            if (json.Contains("length")) sound.recipe.length = json["length"].AsDouble();
            Change(sound.recipe, json);
        }
        return sound;
    }

    // Returns the id of a recording of the tune in the wanted key. All machines with that key share it.
    std::string RecordOnce(const Kitchen& kitchen, const JsonValue& json, const SoundRecipe& recipe) {
        const std::string tune = json["tune"].AsText(), id = Format("{0}_{1}", json["semitones"].AsInt(), tune);
        if (json["semitones"].AsInt() == 0) return tune;
        sounds.try_emplace(id, Declared{kitchen.FindSource(tune + ".tune"), 1, recipe});
        return id;
    }

    static SoundRecipe Arranged(const Kitchen& kitchen, const JsonValue& json) {
        const Source* tune = kitchen.FindSource(json["tune"].AsText() + ".tune");
        if (!tune) throw SoundError("unknown tune \"" + json["tune"].AsText() + "\"");
        Arrangement arrangement{.semitones = json.Contains("semitones") ? json["semitones"].AsInt() : 0};
        if (json.Contains("tempo")) arrangement.tempo = json["tempo"].AsDouble();
        for (const JsonValue& instrument : json["instruments"].Items()) arrangement.instruments.push_back(instrument.AsText());
        try {
            return ReadTune(tune->bytes, arrangement);
        } catch (const SoundError& error) {
            throw SoundError(error.what()); // leaves out the line number, which counts in the tune's file and not in this one
        }
    }

    static void Change(SoundRecipe& recipe, const JsonValue& changes) {
        if (changes.Contains("channel")) recipe.channel = changes["channel"].AsText();
        if (changes.Contains("volume")) recipe.volume = changes["volume"].AsDouble();
        if (changes.Contains("loop")) recipe.loops = changes["loop"].AsBool();
    }

    // The id of the recording behind a sound, and how the sound plays it.
    std::pair<std::string, SoundRecipe> Resolve(const std::string& id, std::size_t depth = 0) const {
        if (!sounds.contains(id)) throw SoundError("unknown sound \"" + id + "\"");
        if (depth > 32) throw SoundError("\"" + id + "\" is an alias of itself");
        const Declared& sound = sounds.at(id);
        if (sound.original.empty()) return {id, sound.recipe};
        auto resolved = Resolve(sound.original, depth + 1);
        Change(resolved.second, sound.changes);
        return resolved;
    }

    // Renders the sound, and returns its row in the configuration. If the sound is declared as a variant of another one, only the row is
    // made: it points to the other's rendered sound.
    JsonValue Cook(Kitchen& kitchen, const std::string& id) const {
        static constexpr std::string_view channels[] = {"Ambience", "GamePlay", "Music", "Narration", "SFX", "UI"};
        const Declared& sound = sounds.at(id);
        auto [path, recipe] = Resolve(id);
        if (!std::ranges::count(channels, recipe.channel)) throw SoundError("unknown channel \"" + recipe.channel + "\"");
        if (recipe.volume < 0 || recipe.volume > 1) throw SoundError("a volume lies between 0 and 1");
        if (path == id)
            kitchen.AddEntry(*sound.source, sound.line, "sound", id,
                             kitchen.Cached({"sound 1", recipe.Key()}, [&] { return sound.recipe.Record(); }));
        return JsonValue::Object(
            {{"Id", id}, {"Path", path}, {"Channel", recipe.channel}, {"Volume", recipe.volume}, {"Loops", recipe.loops}});
    }

    std::once_flag isRead;
    std::map<std::string, Declared> sounds;
};

}

COOK_STAGE(SoundStage)

}
