#pragma once
#include <string>
#include <vector>

namespace Com::Velquor::Cook {

constexpr int SampleRate = 44100; // samples per second

// What a MIDI file sounds like, with the samples of the left ear and the right in turn. It lasts for `seconds` or, if that is 0, until the
// last note has died away. Throws a SoundError when the instruments are missing.
std::vector<float> PlayMidi(const std::string& midi, double seconds);

}
