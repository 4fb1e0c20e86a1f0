#pragma once

#include "tools/cook/sound/SoundRecipe.h"

#include <array>
#include <string_view>

namespace Com::Velquor::Cook {

// Changes to the way in which a tune is played.
struct Arrangement {
    // New instruments for the tune's voices, in their order. Voices beyond the end of the list keep theirs. A voice with a new instrument
    // is moved by whole octaves to where that sounds best.
    std::vector<std::string> instruments;
    int semitones = 0;
    double tempo = 0; // 0 keeps the tune's own
};

// Reads music written as text into a recipe that holds it as a MIDI file. Throws a SoundError with the line of a mistake.
SoundRecipe ReadTune(std::string_view text, const Arrangement& arrangement = {});
double TempoOfTune(std::string_view text);
// The tune's key, in semitones above C. For a minor key, it is that of the major key with the same notes, such as 0 for A minor.
int KeyOfTune(std::string_view text);

// How a tune uses the twelve notes from C. `ClashOf` compares two tunes by this.
struct Harmony {
    std::array<double, 12> notes{};    // for each note, how long it sounds, as a share of the length of all notes
    std::array<double, 12> friction{}; // for each note, the share of the time in which a note a semitone away sounds
};
Harmony HarmonyOf(std::string_view text, const Arrangement& arrangement = {});
// Returns how much a sound, transposed by `semitones`, clashes with the loop that plays with it: from 0 for never to 1 for all the time.
double ClashOf(const Harmony& sound, const Harmony& loop, int semitones = 0);

}
