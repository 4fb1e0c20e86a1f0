#pragma once
#include <string>
#include <vector>

namespace Com::Velquor {

// Records all sounds of a run without loudspeakers, and measures how loud the mix of them is at each moment.
class MixRecorder {
public:
    // Opens an audio device that only records the game's sounds.
    explicit MixRecorder(std::string file);

    // Adds the next `seconds` of the game's sound to the recording. Call it once a frame.
    void Record(double seconds);
    // Writes the recording to a WAV file, and prints the `Report`.
    void Finish() const;
    // Returns a line for each sound, the loudest first. It says how loud the whole mix was in the loudest 0.4 seconds while the sound
    // played, in decibels. If the sound played several times, the time with the quietest mix counts.
    std::string Report() const;

private:
    struct Moment {
        std::string sound;
        std::size_t start, length; // in samples of one channel
    };

    std::string file;
    std::vector<float> samples;
    std::vector<Moment> moments;
};

}
