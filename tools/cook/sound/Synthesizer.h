#pragma once
#include <string>
#include <vector>

namespace Com::Velquor::Cook {

constexpr int SampleRate = 44100;

// Plays a MIDI file, and returns the samples of the left ear and the right in turn. The sound lasts for `seconds` or, if that is 0, until
// the last note has died away. Throws a SoundError if the instruments are missing.
std::vector<float> PlayMidi(const std::string& midi, double seconds);

}
