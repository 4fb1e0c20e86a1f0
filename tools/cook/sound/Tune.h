#pragma once

#include "tools/cook/sound/SoundRecipe.h"

#include <string_view>

namespace Com::Velquor::Cook {

// Another way to play a tune.
struct Arrangement {
    // For the first voices. Each moves by octaves to where its new instrument sounds best.
    std::vector<std::string> instruments;
    int semitones = 0;
};

// Reads music written as text into a recipe that holds it as a MIDI file. Throws a SoundError with the line of a mistake.
SoundRecipe ReadTune(std::string_view text, const Arrangement& arrangement = {});
// The major key whose scale holds most of the tune, in semitones above C; for a tune in a minor key, its relative.
int KeyOfTune(std::string_view text);

}
