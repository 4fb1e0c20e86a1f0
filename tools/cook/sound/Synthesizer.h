#pragma once
#include <string>

namespace Com::Velquor::Cook {

// What a MIDI file sounds like: 44,100 times a second a float for the left ear and one for the right. Throws a SoundError when the
// instruments are missing.
std::string PlayMidi(const std::string& midi);

}
