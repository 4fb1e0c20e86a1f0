#pragma once

#include "tools/cook/sound/SoundRecipe.h"

#include <string_view>

namespace Com::Velquor::Cook {

// Reads music written as text into a recipe that holds it as a MIDI file. Throws a SoundError with the line of a mistake.
SoundRecipe ReadTune(std::string_view text);

}
