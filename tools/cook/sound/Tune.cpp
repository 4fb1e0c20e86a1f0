/*
 * Reads a tune from text into voices, whose notes are counted in ticks, and turns them into a MIDI
 * file or into figures about key and harmony. The constructor of TuneReader parses all the text
 * and, for a loop, repeats the shorter voices, so a reader is complete once it exists. Arrange
 * then changes the voices in place and must run before Play or Sound, which only read them. Tempo
 * and MajorKey describe the tune as written, so their callers skip Arrange. The voices share
 * `end`, the length of the whole tune, which a reprise doubles.
 */
#include "tools/cook/sound/Tune.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <set>
#include <sstream>

namespace Com::Velquor::Cook {

namespace {

// Times are in ticks, 480 to a quarter note, and the MIDI header announces the same number. MIDI
// channels count from 0 here, so 9 is the percussion channel. `Drums` stands in for a program
// number and must stay outside 0 to 127.
constexpr int Beat = 480, Whole = 4 * Beat, DrumChannel = 9, Channels = 16, Drums = -1;

// An accompanying voice counts as a bass, which a reprise leaves in its octave, if its mean key is
// not above `LowestChords`.
constexpr int Octave = 12, Fourth = 5, LowestChords = 50;
// The longest time for which a note may ring on.
constexpr int LongestEcho = 2 * Whole;

struct Instrument {
    int program;
    int middle;   // the key in the middle of the instrument's best range
    // Only differences between two instruments matter, see HandTo.
    int decibels; // how loud the instrument is at the key `middle`
};

const std::map<std::string, Instrument> instruments = {
    {"piano", {0, 74, -35}},     {"electricPiano", {4, 67, -30}}, {"celesta", {8, 82, -34}},    {"glockenspiel", {9, 88, -41}},
    {"musicBox", {10, 84, -31}}, {"vibraphone", {11, 74, -30}},   {"marimba", {12, 74, -37}},   {"xylophone", {13, 80, -43}},
    {"bells", {14, 72, -29}},    {"organ", {16, 70, -33}},        {"accordion", {21, 72, -33}}, {"harmonica", {22, 72, -32}},
    {"guitar", {24, 66, -33}},   {"jazzGuitar", {26, 64, -33}},   {"bass", {32, 40, -33}},      {"electricBass", {33, 40, -33}},
    {"violin", {40, 76, -30}},   {"cello", {42, 52, -30}},        {"tremolo", {44, 64, -33}},   {"pizzicato", {45, 62, -35}},
    {"harp", {46, 76, -27}},     {"timpani", {47, 45, -32}},      {"strings", {48, 66, -35}},   {"choir", {52, 66, -35}},
    {"trumpet", {56, 73, -30}},  {"tuba", {58, 42, -36}},         {"horn", {60, 65, -28}},      {"brass", {61, 67, -36}},
    {"sax", {65, 68, -31}},      {"oboe", {68, 74, -29}},         {"clarinet", {71, 70, -31}},  {"flute", {73, 80, -30}},
    {"panFlute", {75, 76, -32}}, {"synth", {80, 72, -30}},        {"pad", {89, 62, -45}},       {"sitar", {104, 66, -36}},
    {"banjo", {105, 68, -33}},   {"koto", {107, 72, -31}},        {"kalimba", {108, 75, -34}},  {"steelDrum", {114, 73, -35}},
    {"taiko", {116, 48, -32}},   {"drums", {Drums, 0, 0}},
};
const std::map<std::string, int> drums = {
    {"kick", 36}, {"rim", 37},        {"snare", 38}, {"clap", 39},  {"hat", 42},    {"tom", 45},   {"openHat", 46},  {"crash", 49},
    {"ride", 51}, {"tambourine", 54}, {"bongo", 60}, {"conga", 63}, {"shaker", 70}, {"block", 76}, {"triangle", 81},
};

struct Note {
    int start, length, key;
};

struct Voice {
    const Instrument* instrument;
    int loudness, pan;
    // `end` is where the next note will start. `step` is the length that a note without one of its
    // own takes over from the note before it.
    int end = 0, step = Beat;
    std::vector<Note> notes;

    bool IsDrums() const { return instrument->program == Drums; }

    // The keys of drums choose the drum and not a pitch, so they stay. Other keys stop at the
    // limits of MIDI.
    void Transpose(int semitones) {
        if (IsDrums()) return;
        for (Note& note : notes) note.key = std::clamp(note.key + semitones, 0, 127);
    }

    double MeanKey() const {
        double sum = 0;
        for (const Note& note : notes) sum += note.key;
        return notes.empty() ? 0 : sum / double(notes.size());
    }

    // Gives the voice another instrument, and corrects the loudness, as instruments are up to 15 decibels apart. Unless `staysThere`, also
    // moves the notes by whole octaves into that instrument's range.
    void HandTo(const Instrument& other, bool staysThere = false) {
        // Moves by the nearest number of octaves, so the key of the tune is kept. A mean key of 60
        // handed to the flute at 80 gives 20 / 12, rounded to 2, and so 24 semitones up. This must
        // precede the change of `instrument`, as Transpose asks the old one whether it is a drum
        // kit.
        if (!notes.empty() && !staysThere) Transpose(Octave * int(std::lround((other.middle - MeanKey()) / Octave)));
        // Dividing by 40 instead of 20 takes the amplitude to grow with the square of the MIDI
        // loudness. From piano (-35) to harp (-27) the factor is 10 to the power of -0.2, so 100
        // becomes 63.
        loudness = std::clamp(int(std::lround(loudness * std::pow(10, (instrument->decibels - other.decibels) / 40.0))), 1, 127);
        instrument = &other;
    }

    // Repeats all notes from the start until `time`.
    void RepeatUntil(int time) {
        // A copy, since adding to `notes` while walking through it would invalidate the iterators.
        const std::vector<Note> round = notes;
        // A voice without any steps has an `end` of 0. The test `from > 0` keeps it from looping
        // forever.
        for (int from = end; from > 0 && from < time; from += end)
            for (const Note& note : round) notes.push_back({from + note.start, note.length, note.key});
        end = time;
    }

    // Ends a section with a roll over two beats, from the lightest of its drums down to the heaviest.
    void AddFill() {
        std::set<int, std::greater<>> kit; // the heavier a drum, the lower its number
        bool isInTriplets = false;
        for (const Note& note : notes) {
            kit.insert(note.key);
            // A start off the grid of sixteenths, 120 ticks, counts as a triplet: an eighth
            // triplet at 160 leaves 40.
            isInTriplets |= note.start % (Beat / 4) != 0;
        }
        // The roll has 6 strokes of 160 ticks or 8 of 120, which both fill the 960 ticks.
        const int from = end - 2 * Beat, beats = isInTriplets ? 6 : 8;
        std::erase_if(notes, [&](const Note& note) { return note.start >= from; });
        // Spreads the strokes evenly over the kit. With hat, snare and kick, eight strokes give
        // the hat three, the snare three and the kick two. The kit must not be empty, so the
        // caller checks for notes first.
        for (int i = 0; i < beats; ++i)
            notes.push_back({from + i * 2 * Beat / beats, 2 * Beat / beats, *std::next(kit.begin(), i * int(kit.size()) / beats)});
    }
};

class TuneReader {
public:
    // Statements end at a semicolon or at the end of the line. `line` keeps the number of the last
    // line after reading, so mistakes found later, such as in an arrangement, are reported there.
    explicit TuneReader(std::string_view text) {
        std::istringstream lines{std::string(text)};
        for (std::string row; std::getline(lines, row);) {
            ++line;
            std::istringstream statements(row.substr(0, row.find("//")));
            for (std::string statement; std::getline(statements, statement, ';');) ReadStatement(std::istringstream(statement));
        }
        for (const Voice& voice : voices) end = std::max(end, voice.end);
        if (end == 0) Fail("the tune has no notes");
        if (!recipe.loops) return;
        // In a loop, voices that are shorter than the longest are accompaniments, and are repeated.
        for (Voice& voice : voices) {
            // Voices that hold nothing are let through, which also avoids a division by zero.
            if (voice.end > 0 && end % voice.end != 0) Fail("a voice does not repeat evenly within the loop");
            // Has to be worked out before RepeatUntil, which sets the voice's end to that of the
            // loop. A drum pattern of one bar in a loop of four bars gets a fill, but one of two
            // bars does not.
            const bool tires = voice.IsDrums() && voice.end <= Whole && end >= 4 * Whole;
            voice.RepeatUntil(end);
            if (tires && !voice.notes.empty()) voice.AddFill();
        }
    }

    // The order matters: HandTo measures the keys after they are transposed, the reprise copies
    // voices that are already arranged, and the count of voices comes last because the reprise
    // adds one.
    void Arrange(const Arrangement& arrangement) {
        // The same shift brought into 0 to 11, as `%` keeps the sign: both -2 and -14 become 10.
        const int up = (arrangement.semitones % Octave + Octave) % Octave;
        for (Voice& voice : voices) voice.Transpose(stays ? up : arrangement.semitones);
        for (std::size_t i = 0; i < std::min(arrangement.instruments.size(), voices.size()); ++i)
            voices[i].HandTo(Named(instruments, arrangement.instruments[i], "instrument"), stays);
        if (arrangement.tempo > 0) tempo = arrangement.tempo;
        if (repriseLead) AddReprise();
        // At most 15 voices pass, which is the number of channels left without the one for drums.
        if (voices.size() >= Channels) Fail("too many voices");
    }

    SoundRecipe Play() {
        // The run-up is two bars, or the whole loop if that is shorter. At tempo 120, two bars are
        // 3840 ticks or 4 seconds.
        const int runUp = recipe.loops ? std::min(end, LongestEcho) : 0;
        // The length of a loop follows from its notes and replaces one given in the text.
        if (recipe.loops) recipe.length = Seconds(end);
        recipe.runUp = Seconds(runUp);
        recipe.midi = Midi(runUp);
        return recipe;
    }

    Harmony Sound() const {
        // 20 ticks, the length of the shortest note that ReadStep accepts, a 96th.
        static constexpr int Step = Beat / 24;
        Harmony harmony;
        std::vector<std::array<bool, Octave>> sounding(std::size_t(end / Step));
        double all = 0;
        for (const Voice& voice : voices) {
            if (voice.IsDrums()) continue;
            for (const Note& note : voice.notes) {
                harmony.notes[std::size_t(note.key % Octave)] += note.length;
                all += note.length;
                // Cutting the note off at `end` keeps the index within `sounding`.
                for (int at = note.start / Step; at < std::min(end, note.start + note.length) / Step; ++at)
                    sounding[std::size_t(at)][std::size_t(note.key % Octave)] = true;
            }
        }
        // If only drums play, `all` is 0 and the harmony stays all zeros instead of dividing by
        // it.
        for (std::size_t name = 0; name < Octave && all > 0; ++name) {
            harmony.notes[name] /= all;
            // The names wrap around, so the neighbours of C are C sharp and B. Several notes that
            // sound at one time count that time once.
            const auto hasNeighbour = [&](const auto& names) { return names[(name + 1) % Octave] || names[(name + Octave - 1) % Octave]; };
            harmony.friction[name] = double(std::ranges::count_if(sounding, hasNeighbour)) / double(sounding.size());
        }
        return harmony;
    }

    double Tempo() const { return tempo; }

    int MajorKey() const {
        // How well a note fits a major key, by the semitones between it and the key note. The five notes of the pentatonic scale count
        // more, to decide between keys that have nearly the same notes.
        static constexpr double fit[Octave] = {1.2, 0, 1.1, 0, 1.2, 1, 0, 1.2, 0, 1.2, 0, 1};
        double scores[Octave] = {};
        // Each of the twelve keys collects the fit of the notes, weighted by their length. For C,
        // E and G as quarters, C major gets 480 * 3.6 = 1728 and G major 480 * 3.4 = 1632. The
        // lowest written key is 11, so the remainder is never negative. On a tie the lower key
        // wins.
        for (const Voice& voice : voices)
            for (const Note& note : voice.notes)
                for (int key = 0; key < Octave && !voice.IsDrums(); ++key) scores[key] += note.length * fit[(note.key - key) % Octave];
        return int(std::ranges::max_element(scores) - scores);
    }

private:
    double Seconds(int ticks) const { return ticks * 60.0 / tempo / Beat; }

    // Adds a second section: the whole tune again, a fourth higher, with another instrument for the first voice. The drums come in later.
    // One accompanying voice, if it isn't a bass, moves by an octave to keep clear of the others.
    void AddReprise() {
        // The loop below reads this copy, as it adds both voices and notes to the originals.
        const std::vector<Voice> first = voices;
        double lowest = 127;
        for (const Voice& voice : first)
            if (!voice.IsDrums()) lowest = std::min(lowest, voice.MeanKey());
        bool hasMoved = false;
        for (std::size_t i = 0; i < first.size(); ++i) {
            Voice again = first[i];
            again.Transpose(Fourth);
            // The drums pause for the first quarter of the section, one bar in a tune of four.
            if (again.IsDrums()) std::erase_if(again.notes, [&](const Note& note) { return note.start < end / 4; });
            else if (const double key = again.MeanKey(); i > 0 && !hasMoved && key > LowestChords) {
                // `lowest` was measured before the move by a fourth, so that is taken off again.
                // The lowest voice must not go up, or the harmony would lose its ground.
                const bool isFloor = key - Fourth <= lowest;
                // Up an octave if that stays below the new lead, else down if that stays above the
                // bass, else not at all. With a flute (80) as lead, a mean key of 60 goes up to
                // 72, while 70 goes down to 58.
                again.Transpose(key + Octave < repriseLead->middle && !isFloor ? Octave : key - Octave > LowestChords ? -Octave : 0);
                hasMoved = true;
            }
            for (Note& note : again.notes) note.start += end;
            // Accompaniments go on in their own voices. The lead needs a new voice, because a
            // voice has one instrument for the whole tune.
            if (i > 0) voices[i].notes.insert(voices[i].notes.end(), again.notes.begin(), again.notes.end());
            else voices.emplace_back(again).HandTo(*repriseLead);
        }
        end *= 2;
    }

    // At the end of the statement `next` returns an empty word, which ends the loop. A missing
    // number or name is also empty and is refused by Number or Named.
    void ReadStatement(std::istringstream words) {
        auto next = [&] {
            std::string word;
            words >> word;
            return word;
        };
        for (std::string word = next(); !word.empty(); word = next()) {
            if (word == "tempo") tempo = Number(next(), 20, 600);
            else if (word == "length") recipe.length = Number(next(), 0.01, 600);
            else if (word == "volume") recipe.volume = Number(next(), 0, 1);
            else if (word == "loudness") recipe.loudness = Number(next(), -60, -6);
            else if (word == "reprise") repriseLead = &Named(instruments, next(), "instrument");
            else if (word == "channel") recipe.channel = next();
            else if (word == "loop") recipe.loops = true;
            else if (word == "stays") stays = true;
            else if (word == "score") recipe.isScore = true;
            else if (word == "voice") {
                const Instrument* instrument = &Named(instruments, next(), "instrument");
                // Both are optional and take whatever words follow, so the notes have to stand in
                // a new statement, as in `voice flute; C4/4`. A pan of -1, 0 or 1 becomes 1, 64 or
                // 127.
                std::string loudness = next(), pan = next();
                voices.push_back({instrument, loudness.empty() ? 100 : int(Number(loudness, 1, 127)),
                                  pan.empty() ? 64 : int(64 + 63 * Number(pan, -1, 1))});
            } else if (voices.empty()) Fail("\"" + word + "\" stands before the first voice");
            else ReadStep(voices.back(), word);
        }
    }

    // Reads notes with their length (`C4+E4/8.` is a chord, a dotted eighth), a rest (`-/2`) or a bar line.
    void ReadStep(Voice& voice, std::string word) {
        if (word == "|") {
            if (voice.end % Whole != 0) Fail("bar " + std::to_string(voice.end / Whole + 1) + " does not hold four beats");
            return;
        }
        // The length stays in force for the words after it, so `C4/8 D4 E4` is three eighths.
        // `/8.` gives 1920 / 8 * 1.5 = 360 ticks, and `/12` an eighth triplet of 160.
        if (std::size_t slash = word.find('/'); slash != word.npos) {
            bool isDotted = word.ends_with('.');
            voice.step = int(
                std::lround(Whole / Number(word.substr(slash + 1, word.size() - slash - 1 - isDotted), 0.25, 96) * (isDotted ? 1.5 : 1)));
            word.resize(slash);
        }
        // A rest leaves the chord empty, so that only time passes. The notes of a chord share one
        // start, as `end` moves on after the last of them.
        std::istringstream chord(word == "-" ? "" : word);
        for (std::string name; std::getline(chord, name, '+');)
            voice.notes.push_back({voice.end, voice.step, voice.IsDrums() ? Named(drums, name, "drum") : Key(name)});
        voice.end += voice.step;
    }

    int Key(const std::string& name) const {
        // The place of a letter in this string is its semitone above C, with blanks for the black
        // keys: E is at 4 and F at 5.
        std::size_t semitone = name.empty() ? name.npos : std::string_view("C D EF G A B").find(name[0]);
        int accidental = name.size() != 3 ? 0 : name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
        if (semitone == name.npos || name.size() != (accidental ? 3u : 2u) || name.back() < '0' || name.back() > '8')
            Fail("\"" + name + "\" is not a note");
        // C4 is 12 * 5 + 0 = 60, and Bb3 is 12 * 4 + 11 - 1 = 58.
        return 12 * (name.back() - '0' + 1) + int(semitone) + accidental;
    }

    // Returns the tune as a MIDI file. A tune that loops is preceded by its own end, which lasts for the time `runUp` and is cut off later.
    // So the loop starts with the echo of its last notes.
    std::string Midi(int runUp) const {
        // Sorted by time, while events of the same time keep the order in which they were added.
        // So the tempo and the instruments come before the first notes.
        std::multimap<int, std::string> events;
        // Each number is cut to its lowest 8 bits, which is why the shifted tempo needs no masks.
        auto add = [&](int time, std::initializer_list<int> bytes) { events.emplace(time, std::string(bytes.begin(), bytes.end())); };
        int micros = int(std::lround(60e6 / tempo)), free = 0;
        add(0, {0xFF, 0x51, 3, micros >> 16, micros >> 8, micros});
        for (const Voice& voice : voices) {
            // Steps over the drum channel. All drum voices share that one, while the others get a
            // channel each.
            free += free == DrumChannel;
            int channel = voice.IsDrums() ? DrumChannel : free++;
            add(0, {0xC0 + channel, std::max(voice.instrument->program, 0)});
            add(0, {0xB0 + channel, 10, voice.pan});
            add(0, {0xB0 + channel, 91, 60}); // reverb
            for (const Note& note : voice.notes) {
                // Each note is entered in the loop and once more a whole loop earlier, where only
                // what falls into the run-up is kept. With an end of 7680 and a run-up of 3840, a
                // note at 4800 sounds at 960 and 8640. Without a run-up the earlier start is
                // always negative.
                for (const int start : {runUp - end + note.start, runUp + note.start}) {
                    if (start < 0) continue;
                    // Notes off the beat are a little softer, 87 instead of 100. The loudness must
                    // not reach 0, which MIDI reads as the end of a note.
                    add(start, {0x90 + channel, note.key, note.start % Beat == 0 ? voice.loudness : std::max(1, voice.loudness * 7 / 8)});
                    // Releasing the key after 15/16 of the length ends it before the same key is
                    // struck again.
                    add(start + note.length * 15 / 16, {0x80 + channel, note.key, 0});
                }
            }
        }
        add(runUp + end, {0xFF, 0x2F, 0});

        std::string track;
        int now = 0;
        for (const auto& [time, bytes] : events) {
            // MIDI writes the time since the last event in groups of 7 bits, highest first, with
            // the top bit set on all but the last byte. 480 becomes 0x83 0x60.
            for (int shift = 21; shift > 0; shift -= 7)
                if ((time - now) >> shift) track += char(0x80 | ((time - now) >> shift));
            track += char((time - now) & 0x7F) + bytes;
            now = time;
        }
        // A header of 6 bytes: format 0, one track, and the ticks of a beat. Numbers of several
        // bytes have the highest first, as does the track's length below.
        std::string file{'M', 'T', 'h', 'd', 0, 0, 0, 6, 0, 0, 0, 1, Beat >> 8, char(Beat & 0xFF), 'M', 'T', 'r', 'k'};
        for (int shift = 24; shift >= 0; shift -= 8) file += char(track.size() >> shift);
        return file + track;
    }

    double Number(const std::string& word, double least, double most) const {
        double number = 0;
        auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
        // The whole word must be a number, so `8x` fails. The negated comparison also refuses
        // `nan`, which from_chars accepts.
        if (error != std::errc() || end != word.data() + word.size() || !(number >= least && number <= most))
            Fail((std::ostringstream() << '"' << word << "\" is not a number from " << least << " to " << most).str());
        return number;
    }

    template <class T> const T& Named(const std::map<std::string, T>& table, const std::string& name, const std::string& what) const {
        if (table.contains(name)) return table.at(name);
        std::string known;
        for (const auto& entry : table) known += " " + entry.first;
        Fail("unknown " + what + " \"" + name + "\": there are" + known);
    }

    [[noreturn]] void Fail(const std::string& message) const { throw SoundError(message, line); }

    SoundRecipe recipe;
    std::vector<Voice> voices;
    double tempo = 120;
    // Points into `instruments`; null means that the tune has no reprise.
    const Instrument* repriseLead = nullptr;
    // Whether every arrangement of the tune stays within the octave above where it is written. Otherwise the notes may move to the octave
    // that suits the new instrument.
    bool stays = false;
    int end = 0, line = 0;
};

}

SoundRecipe ReadTune(std::string_view text, const Arrangement& arrangement) {
    TuneReader tune(text);
    tune.Arrange(arrangement);
    return tune.Play();
}

double TempoOfTune(std::string_view text) { return TuneReader(text).Tempo(); }

int KeyOfTune(std::string_view text) { return TuneReader(text).MajorKey(); }

Harmony HarmonyOf(std::string_view text, const Arrangement& arrangement) {
    TuneReader tune(text);
    tune.Arrange(arrangement);
    return tune.Sound();
}

// An average of the loop's friction, weighted by how much the sound uses each note. Adding an
// octave keeps the index from being negative as long as `semitones` is at least -12: C moved by -1
// is looked up as 11, B.
double ClashOf(const Harmony& sound, const Harmony& loop, int semitones) {
    double clash = 0;
    for (int name = 0; name < Octave; ++name)
        clash += sound.notes[std::size_t(name)] * loop.friction[std::size_t((name + semitones + Octave) % Octave)];
    return clash;
}

}
