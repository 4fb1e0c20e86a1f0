// Makes the sounds of a machine: variants of the shared ones in its own key and with its own instruments. Where the code asks for
// "wildSound", the machine VelvetDiva then plays "VelvetDiva_wildSound".
#include "tools/cook/machines/MachineSound.h"

#include "engine/core/text/Text.h"
#include "tools/cook/machines/MachineTheme.h"
#include "tools/cook/sound/Tune.h"

#include <cmath>

namespace Com::Velquor::Cook {

namespace {

// The instruments that play the three voices of a win tune.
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

// In free games, a sound plays while WIN counts up. It is as fast as the free games' music, or twice as fast if the music is slower than
// this, in beats a minute.
constexpr double SlowestCount = 110;
constexpr double MostFriction = 0.3;
// The music in free games has the tempo of the base game's music, multiplied by one of `TempoSteps`: the one that brings it nearest to
// `FeatureTempo`, in beats a minute.
constexpr double FeatureTempo = 140;
constexpr double TempoSteps[] = {1, 5 / 4., 4 / 3., 3 / 2., 5 / 3., 2};

class MachineSound {
public:
    MachineSound(Kitchen& kitchen, const MachineFile& machine) : kitchen(kitchen), machine(machine), theme(machine) {}

    void Cook() {
        const JsonValue& audio = machine.json["audio"];
        const bool isInteractive = audio["MusicType"] == "Interactive";
        const Loop base{isInteractive ? audio["InteractiveMusicLoopsNamePrefix"].AsText() + "1" : audio["MusicLoopId"].AsText(), {}};
        const std::string* text = TextOf(base.tune);
        if (!text) return; // without the shared sounds, as in a test's small project, there is nothing to vary

        const Harmony loop = HarmonyOf(*text, base.played);
        const int key = KeyOver("music", base);
        for (int size = 1; size <= 5; ++size) {
            const std::string tune = Format("winTune{0}", size), eastern = Format("winTuneEast{0}", size);
            const Harmony* below = size <= 3 ? &loop : nullptr;
            // An eastern win tune is always in the key of the machine's music, so that both end on the same note. Other sounds may be a
            // fifth above that.
            if (theme.winTunes == "eastern" && TextOf(eastern)) AddOver(below, tune, eastern, {BandOf(theme.instrument), KeyOf(base)});
            else AddOver(below, tune, tune, {BandOf(theme.instrument), key});
        }
        for (const char* celebration : {"afterglowSound", "coinShowerSound"}) AddOver(nullptr, celebration, celebration, {{}, key});
        for (const char* reward : {"collectSound", "fanfareSound", "levelUpSound"}) AddOver(&loop, reward, reward, {{}, key});
        if (Names("topSymbolSound")) AddOver(&loop, "topSymbolSound", "topSymbolSound", {{}, key});
        if (Names("wildSound")) AddOver(&loop, "wildSound", "wildSound", {{theme.instrument}, key});
        // Scatters and features are announced by the same instruments on every machine, so that the player knows these sounds anywhere.
        const bool hasScatters = machine.symbols.Any([](const MachineSymbol& symbol) { return symbol.json["scatter"] == true; });
        for (int count = 1; hasScatters && count <= std::min(machine.json["reels"].AsInt(), 5); ++count)
            AddOver(&loop, Format("scatterSound{0}", count), Format("scatterSound{0}", count), {{}, key});
        if (machine.modes.Count() == 1 && machine.json["respins"].IsNull()) return;
        AddOver(&loop, "featureBellSound", "featureBellSound", {{}, key});
        AddOver(&loop, "featureIntroSound", "featureIntroSound", {{}, key});
        AddOver(nullptr, "featureOutroSound", "featureOutroSound", {{}, key});
        CookCountedNote(base);
        CookFreeGame(base, key, TempoOfTune(*text));
    }

    void Finish() {
        if (clashes.empty()) return;
        kitchen.AddSource(machine.source, machine.title + "Themed.sounds.jsonc", sounds);
        double sum = 0;
        for (const double clash : clashes) sum += clash;
        const double share = sum / double(clashes.size());
        if (share > MostFriction)
            kitchen.Report({machine.source, 1,
                            Format("its sounds rub against the music below them for {0} of their time, above {1}: "
                                   "let them sound a fifth above it (\"fifthAbove\"), or change the music",
                                   share, MostFriction)});
    }

private:
    struct Loop {
        std::string tune;
        Arrangement played;
    };

    // The instruments for a win tune whose melody is played by `lead`. If `Bands` has no such lead, the other voices keep the instruments
    // for which the win tunes were written.
    static std::vector<std::string> BandOf(const std::string& lead) {
        const Band* band = std::ranges::find(Bands, lead, &Band::lead);
        if (band == std::end(Bands)) return {lead, "brass", "glockenspiel"};
        return {lead, std::string(band->chords), std::string(band->sparkle)};
    }

    // Makes the sounds with which prizes are counted one by one (`RisingScale`), in the key of the loop that plays meanwhile. If nothing in
    // the machine's file shows that it counts prizes, the note keeps its usual instrument, so that machines with the same key share one
    // recording.
    void CookCountedNote(Loop loop) {
        const JsonValue& over = machine.json["theme"]["countsOver"];
        const bool isKnown = !over.IsNull() || !machine.json["respins"].IsNull();
        if (!over.IsNull()) loop = LoopOf(over.AsText());
        if (!TextOf(loop.tune)) over.Fail(Format("there is no tune \"{0}\" to count over", loop.tune));
        const Harmony below = HarmonyOf(*TextOf(loop.tune), loop.played);
        const int key = KeyOver("countsOver", loop);
        AddOver(&below, "countedNote", "countedNote", {isKnown ? std::vector{theme.instrument} : std::vector<std::string>(), key});
        AddOver(&below, "countedEnd", "countedEnd", {{}, key});
    }

    void CookFreeGame(Loop loop, int key, double tempo) {
        if (Names("featureMusic")) {
            const double step = std::ranges::min(TempoSteps, {}, [&](double by) { return std::abs(by * tempo - FeatureTempo); });
            loop = {theme.featureMusic == "dark" ? "featureDarkMusic" : "featureMusic",
                    {{theme.instrument}, key, std::round(tempo * step)}};
            Add("_featureMusic", loop.tune, loop.played);
        }
        for (const MachineMode& mode : machine.modes)
            if (const JsonValue& own = mode.json["audio"]["MusicLoopId"]; mode.name == "Free" && own.IsText() && own != "featureMusic")
                if (const Loop played = LoopOf(own.AsText()); TextOf(played.tune)) loop = played;
        const std::string* text = TextOf(loop.tune);
        if (!text) return;

        const Harmony below = HarmonyOf(*text, loop.played);
        key = KeyOver("featureMusic", loop);
        AddOver(&below, "retriggerBellSound", "retriggerBellSound", {{}, key});
        if (!Names("countLoopSound")) return;
        double count = loop.played.tempo > 0 ? loop.played.tempo : TempoOfTune(*text);
        if (count < SlowestCount) count *= 2;
        AddOver(&below, "countLoopSound", "countLoopSound", {{theme.instrument}, key, count});
        AddOver(&below, "countStopSound", "countStopSound", {{}, key});
    }

    // Returns the tune with this id. But if it is the id of one of the machine's own sounds, returns the tune that the sound plays, and how
    // the sound changes its pitch and tempo.
    Loop LoopOf(const std::string& id) const {
        const Source* source = TextOf(id) ? nullptr : kitchen.FindSource(machine.title + ".sounds.jsonc");
        if (!source) return {id, {}};
        const JsonValue sounds = source->Json(), &sound = sounds[id];
        if (!sound.Contains("tune")) return {id, {}};
        return {sound["tune"].AsText(),
                {.semitones = sound.Contains("semitones") ? sound["semitones"].AsInt() : 0,
                 .tempo = sound.Contains("tempo") ? sound["tempo"].AsDouble() : 0}};
    }

    const std::string* TextOf(const std::string& tune) const {
        const Source* source = kitchen.FindSource(tune + ".tune");
        return source ? &source->bytes : nullptr;
    }

    // The key in which the loop is played, in semitones above C.
    int KeyOf(const Loop& loop) const { return (KeyOfTune(*TextOf(loop.tune)) + loop.played.semitones + 12) % 12; }
    // The musical key for the sounds that play during a loop: that of the loop or, if the theme's list "fifthAbove" names the loop, a fifth
    // higher. With some loops, that sounds better.
    int KeyOver(const char* name, const Loop& loop) const {
        constexpr int fifth = 7;
        return (KeyOf(loop) + (machine.json["theme"]["fifthAbove"].Items().Contains(name) ? fifth : 0)) % 12;
    }

    // True if the machine plays the sound: as a mode's loop, in a setting or as a symbol's sound. Its theme doesn't count, as that only
    // says how sounds are played.
    bool Names(std::string_view sound) const {
        JsonValue json = machine.json;
        json.Remove("theme");
        return Text::Contains(json.ToText(), Format("\"{0}\"", sound));
    }

    void AddOver(const Harmony* loop, const std::string& id, const std::string& tune, const Arrangement& played) {
        if (const std::string* text = TextOf(tune); text && loop) clashes.push_back(ClashOf(HarmonyOf(*text), *loop, played.semitones));
        Add("_" + id, tune, played);
    }

    void Add(const std::string& name, const std::string& tune, const Arrangement& played) {
        JsonValue instruments = JsonValue::Array({});
        for (const std::string& instrument : played.instruments) instruments.Add(instrument);
        // Transposes down instead of up if that is shorter: 5 semitones down lead to the same key as 7 up.
        const int semitones = played.semitones > 6 ? played.semitones - 12 : played.semitones;
        JsonValue sound = JsonValue::Object({{"tune", tune}, {"instruments", instruments}, {"semitones", semitones}});
        if (played.tempo > 0) sound.Set("tempo", played.tempo);
        // A sound that keeps the tune's own instruments and tempo differs between machines only in its key, so machines with the same key
        // share one recording.
        else if (played.instruments.empty()) sound.Set("isShared", true);
        sounds.Set(machine.title + name, sound);
    }

    Kitchen& kitchen;
    const MachineFile& machine;
    const MachineTheme theme;
    JsonValue sounds = JsonValue::Object();
    std::vector<double> clashes;
};

// Returns the sound with which each reel stops. The five sounds whose names begin with `kit` get lower and heavier. The first reel has the
// highest and the last one the lowest, however many reels there are.
std::string StopSounds(const std::string& kit, int reels) {
    constexpr int inKit = 5;
    List<std::string> stops;
    for (int reel = 1; reel <= reels; ++reel)
        stops.Add(Format("{0}ReelStop{1}", kit, reels == 1 ? inKit : 1 + (reel - 1) * (inKit - 1) / (reels - 1)));
    return Text::Join(stops, "&");
}

const MachineCourse soundCourse(
    [](Kitchen& kitchen, const MachineFile& machine) {
        MachineSound sound(kitchen, machine);
        try {
            sound.Cook();
        } catch (const SoundError&) {
            // The tune has a mistake, which is reported when the tune itself is recorded.
        }
        sound.Finish();
    },
    {});

}

JsonValue AudioOf(const MachineFile& machine, const MachineMode& mode) {
    const MachineTheme theme(machine);
    JsonValue audio = JsonValue::Object({{"WinTunesSetId", "CommonTunes"},
                                         {"PlayButtonSound", theme.reelKit + "ReelStart"},
                                         {"SpinSound", theme.reelKit + "ReelLoop"},
                                         {"StopSounds", StopSounds(theme.reelKit, mode.rows.Count())}});
    if (theme.ambience != "none") audio.Set("AmbientSound", theme.ambience + "Ambience");
    if (mode.json.Contains("audio")) audio.Merge(mode.json["audio"]);
    return audio;
}

}
