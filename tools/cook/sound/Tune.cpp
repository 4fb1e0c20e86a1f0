#include "tools/cook/sound/Tune.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <sstream>

namespace Com::Velquor::Cook {

namespace {

constexpr int Beat = 480, Whole = 4 * Beat, DrumChannel = 9, Channels = 16, Drums = -1;

const std::map<std::string, int> instruments = {
    {"piano", 0},     {"electricPiano", 4}, {"celesta", 8},     {"glockenspiel", 9},  {"musicBox", 10},  {"vibraphone", 11},
    {"marimba", 12},  {"xylophone", 13},    {"bells", 14},      {"organ", 16},        {"accordion", 21}, {"harmonica", 22},
    {"guitar", 24},   {"jazzGuitar", 26},   {"bass", 32},       {"electricBass", 33}, {"violin", 40},    {"cello", 42},
    {"tremolo", 44},  {"pizzicato", 45},    {"harp", 46},       {"timpani", 47},      {"strings", 48},   {"choir", 52},
    {"trumpet", 56},  {"tuba", 58},         {"horn", 60},       {"brass", 61},        {"sax", 65},       {"oboe", 68},
    {"clarinet", 71}, {"flute", 73},        {"panFlute", 75},   {"pad", 89},          {"sitar", 104},    {"banjo", 105},
    {"koto", 107},    {"kalimba", 108},     {"steelDrum", 114}, {"taiko", 116},       {"drums", Drums},
};
const std::map<std::string, int> drums = {
    {"kick", 36}, {"rim", 37},        {"snare", 38}, {"clap", 39},  {"hat", 42},    {"tom", 45},   {"openHat", 46},  {"crash", 49},
    {"ride", 51}, {"tambourine", 54}, {"bongo", 60}, {"conga", 63}, {"shaker", 70}, {"block", 76}, {"triangle", 81},
};

struct Note {
    int start, length, key;
};

struct Voice {
    int instrument, loudness, pan;
    int end = 0, step = Beat;
    std::vector<Note> notes;
};

class TuneReader {
public:
    SoundRecipe Read(std::string_view text) {
        std::istringstream lines{std::string(text)};
        for (std::string row; std::getline(lines, row);) {
            ++line;
            std::istringstream statements(row.substr(0, row.find("//")));
            for (std::string statement; std::getline(statements, statement, ';');) ReadStatement(std::istringstream(statement));
        }
        int end = 0;
        for (const Voice& voice : voices) end = std::max(end, voice.end);
        if (end == 0) Fail("the tune has no notes");
        if (recipe.loops) recipe.length = end * 60.0 / tempo / Beat;
        recipe.midi = Midi(end);
        return recipe;
    }

private:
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
            else if (word == "channel") recipe.channel = next();
            else if (word == "loop") recipe.loops = true;
            else if (word == "voice") {
                int instrument = Named(instruments, next(), "instrument");
                std::string loudness = next(), pan = next();
                if (voices.size() == Channels - 1) Fail("too many voices");
                voices.push_back({instrument, loudness.empty() ? 100 : int(Number(loudness, 1, 127)),
                                  pan.empty() ? 64 : int(64 + 63 * Number(pan, -1, 1))});
            } else if (voices.empty()) Fail("\"" + word + "\" stands before the first voice");
            else ReadStep(voices.back(), word);
        }
    }

    // "C4+E4/8.", a rest "-/2", or a bar line.
    void ReadStep(Voice& voice, std::string word) {
        if (word == "|") {
            if (voice.end % Whole != 0) Fail("bar " + std::to_string(voice.end / Whole + 1) + " does not hold four beats");
            return;
        }
        if (std::size_t slash = word.find('/'); slash != word.npos) {
            bool isDotted = word.ends_with('.');
            voice.step = int(
                std::lround(Whole / Number(word.substr(slash + 1, word.size() - slash - 1 - isDotted), 0.25, 96) * (isDotted ? 1.5 : 1)));
            word.resize(slash);
        }
        std::istringstream chord(word == "-" ? "" : word);
        for (std::string name; std::getline(chord, name, '+');)
            voice.notes.push_back({voice.end, voice.step, voice.instrument == Drums ? Named(drums, name, "drum") : Key(name)});
        voice.end += voice.step;
    }

    int Key(const std::string& name) const {
        std::size_t semitone = name.empty() ? name.npos : std::string_view("C D EF G A B").find(name[0]);
        int accidental = name.size() != 3 ? 0 : name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
        if (semitone == name.npos || name.size() != (accidental ? 3u : 2u) || name.back() < '0' || name.back() > '8')
            Fail("\"" + name + "\" is not a note");
        return 12 * (name.back() - '0' + 1) + int(semitone) + accidental;
    }

    std::string Midi(int end) const {
        std::multimap<int, std::string> events;
        auto add = [&](int time, std::initializer_list<int> bytes) { events.emplace(time, std::string(bytes.begin(), bytes.end())); };
        int micros = int(std::lround(60e6 / tempo)), last = recipe.loops ? 2 * end : end, free = 0;
        add(0, {0xFF, 0x51, 3, micros >> 16, micros >> 8, micros});
        for (const Voice& voice : voices) {
            free += free == DrumChannel;
            int channel = voice.instrument == Drums ? DrumChannel : free++;
            add(0, {0xC0 + channel, std::max(voice.instrument, 0)});
            add(0, {0xB0 + channel, 10, voice.pan});
            add(0, {0xB0 + channel, 91, 60}); // reverb
            // In a loop, a short voice is an accompaniment that repeats.
            for (int from = 0; voice.end > 0 && from < last; from += recipe.loops ? voice.end : last) {
                for (const Note& note : voice.notes) {
                    int start = from + note.start;
                    add(start, {0x90 + channel, note.key, start % Beat == 0 ? voice.loudness : std::max(1, voice.loudness * 7 / 8)});
                    add(start + note.length * 15 / 16, {0x80 + channel, note.key, 0});
                }
            }
            if (recipe.loops && voice.end > 0 && end % voice.end != 0) Fail("a voice does not repeat evenly within the loop");
        }
        add(last + int(tempo / 30 * Beat), {0xFF, 0x2F, 0}); // two seconds to ring out

        std::string track;
        int now = 0;
        for (const auto& [time, bytes] : events) {
            for (int shift = 21; shift > 0; shift -= 7)
                if ((time - now) >> shift) track += char(0x80 | ((time - now) >> shift));
            track += char((time - now) & 0x7F) + bytes;
            now = time;
        }
        std::string file{'M', 'T', 'h', 'd', 0, 0, 0, 6, 0, 0, 0, 1, Beat >> 8, char(Beat & 0xFF), 'M', 'T', 'r', 'k'};
        for (int shift = 24; shift >= 0; shift -= 8) file += char(track.size() >> shift);
        return file + track;
    }

    double Number(const std::string& word, double least, double most) const {
        double number = 0;
        auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
        if (error != std::errc() || end != word.data() + word.size() || !(number >= least && number <= most))
            Fail((std::ostringstream() << '"' << word << "\" is not a number from " << least << " to " << most).str());
        return number;
    }

    int Named(const std::map<std::string, int>& table, const std::string& name, const std::string& what) const {
        if (table.contains(name)) return table.at(name);
        std::string known;
        for (const auto& entry : table) known += " " + entry.first;
        Fail("unknown " + what + " \"" + name + "\": there are" + known);
    }

    [[noreturn]] void Fail(const std::string& message) const { throw SoundError(message, line); }

    SoundRecipe recipe;
    std::vector<Voice> voices;
    double tempo = 120;
    int line = 0;
};

}

SoundRecipe ReadTune(std::string_view text) { return TuneReader().Read(text); }

}
