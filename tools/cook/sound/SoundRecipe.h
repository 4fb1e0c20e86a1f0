#pragma once

#include <stdexcept>
#include <string>
#include <vector>

namespace Com::Velquor::Cook {

// How one sound is made and played.
struct SoundRecipe {
    std::vector<std::string> layers; // sox effects, such as "synth", that each make one part of the sound; the parts are mixed
    std::string midi;                // a MIDI file, which is mixed with the layers
    std::string effects;             // sox effects on the whole mixture
    double length = 0;               // seconds; 0 lets it ring out
    double runUp = 0;                // the seconds at the start of the MIDI file that are cut off
    double loudness = -20;           // of the loudest 0.4 seconds, in decibels
    bool loops = false;
    bool isScore = false; // whether this tune makes no sound itself, and is only there to be arranged for other sounds
    std::string channel = "SFX";
    double volume = 1;

    // Makes the sound as an Ogg Vorbis file; music is in stereo. If sox fails, throws a SoundError with its message.
    std::string Record() const;
    // Identifies the sound by all that `Record` depends on. While this text stays the same, the cook takes the sound from its cache.
    std::string Key() const;
};

// A mistake in a sound's recipe. `line` is the line in the text of its tune.
class SoundError : public std::runtime_error {
public:
    explicit SoundError(const std::string& message, int line = 1) : std::runtime_error(message), line(line) {}

    int line;
};

}
