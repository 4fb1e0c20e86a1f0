// Gives a machine the stock win tunes, and stock music unless it has its own, in its instrument and key. Machines that agree in both
// share the recordings through the cook's cache.
#include "tools/cook/machines/MachineSound.h"

#include "tools/cook/machines/MachineTheme.h"
#include "tools/cook/sound/Tune.h"

namespace Com::Velquor::Cook {

namespace {

constexpr const char* StockTunesSet = "CommonTunes";

// Who plays the three voices of a win tune.
struct Band {
    std::string_view lead, chords, sparkle;
};

constexpr Band Bands[] = {
    {"accordion", "guitar", "glockenspiel"},
    {"banjo", "guitar", "xylophone"},
    {"celesta", "strings", "harp"},
    {"flute", "pizzicato", "harp"},
    {"guitar", "guitar", "marimba"},
    {"harp", "strings", "celesta"},
    {"horn", "strings", "celesta"},
    {"kalimba", "marimba", "xylophone"},
    {"koto", "pizzicato", "harp"},
    {"marimba", "pizzicato", "kalimba"},
    {"organ", "choir", "bells"},
    {"panFlute", "marimba", "kalimba"},
    {"sax", "electricPiano", "vibraphone"},
    {"sitar", "strings", "harp"},
    {"steelDrum", "guitar", "marimba"},
    {"synth", "electricPiano", "celesta"},
    {"vibraphone", "electricPiano", "celesta"},
};

// Any other keeps the stock tunes' own company.
JsonValue BandOf(std::string_view lead) {
    const Band* band = std::ranges::find(Bands, lead, &Band::lead);
    return band == std::end(Bands) ? JsonValue::Array({lead, "brass", "glockenspiel"})
                                   : JsonValue::Array({lead, band->chords, band->sparkle});
}

// From C, the shorter way. Unless the theme names a key, a machine with music of its own is in the key of that.
int SemitonesOf(const Kitchen& kitchen, const MachineFile& machine, const MachineTheme& theme) {
    const JsonValue& music = machine.json["audio"]["MusicLoopId"];
    int key = theme.KeyAboveC();
    if (const Source* tune =
            music.IsText() && !machine.json["theme"].Contains("key") ? kitchen.FindSource(music.AsText() + ".tune") : nullptr) {
        try {
            key = KeyOfTune(tune->bytes);
        } catch (const SoundError& error) {
            throw Fault(*tune, error.line, error.what());
        }
    }
    return key > 6 ? key - 12 : key;
}

void CookSound(Kitchen& kitchen, const MachineFile& machine) {
    const Source* winSizes = kitchen.FindSource("winSizes.rows.jsonc");
    if (!winSizes) return;
    const MachineTheme theme(machine);
    const int semitones = SemitonesOf(kitchen, machine, theme);
    JsonValue sounds = JsonValue::Object();
    const auto arrange = [&](const std::string& name, const std::string& tune, const JsonValue& instruments) {
        sounds.Set(machine.title + name, JsonValue::Object({{"tune", tune}, {"instruments", instruments}, {"semitones", semitones}}));
        return machine.title + name;
    };
    if (!machine.json["audio"].Contains("MusicLoopId")) arrange("ThemedMusic", theme.music + "Music", JsonValue::Array({theme.instrument}));

    const JsonValue stock = winSizes->Json();
    const auto addRow = [&](const char* table, const std::string& stockId, JsonValue row) {
        row.Members().Insert(0, {"Id", machine.title + stockId});
        kitchen.AddRow(machine.source, 1, table, std::move(row));
    };
    addRow("SlotWinTunesSets", StockTunesSet, stock["SlotWinTunesSets"][StockTunesSet]);
    for (auto [id, entry] : stock["SlotWinTunesEntries"].Members()) {
        if (entry["SetId"] != StockTunesSet) continue;
        entry.Set("SetId", machine.title + StockTunesSet);
        for (const char* field : {"SoundId", "TurboReplacement"}) {
            const std::string tune = entry[field].AsText();
            entry.Set(field, arrange("_" + tune, tune, BandOf(theme.instrument)));
        }
        addRow("SlotWinTunesEntries", id, entry);
    }
    kitchen.AddSource(machine.source, machine.title + "Themed.sounds.jsonc", sounds.ToText(true));
}

const MachineCourse soundCourse(CookSound, {});

}

JsonValue AudioOf(const MachineFile& machine, const MachineMode& mode) {
    const MachineTheme theme(machine);
    JsonValue audio = JsonValue::Object({{"MusicLoopId", machine.title + "ThemedMusic"},
                                         {"WinTunesSetId", machine.title + StockTunesSet},
                                         {"PlayButtonSound", theme.reelKit + "ReelStart"},
                                         {"SpinSound", theme.reelKit + "ReelLoop"},
                                         {"StopSounds", theme.reelKit + "ReelStop"}});
    if (theme.ambience != "none") audio.Set("AmbientSound", theme.ambience + "Ambience");
    if (mode.json.Contains("audio")) audio.Merge(mode.json["audio"]);
    return audio;
}

}
