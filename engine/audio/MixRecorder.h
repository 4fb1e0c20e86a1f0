#pragma once
#include <string>
#include <vector>

namespace Com::Velquor {

// Records all sounds of a run without loudspeakers, and measures how loud the mix of them is at each moment.
class MixRecorder {
public:
    // Opens the audio device as a recorder.
    explicit MixRecorder(std::string file);

    // Adds the next `seconds` of the game's sound to the recording. Call it once a frame.
    void Record(double seconds);
    // Writes the recording as a WAV file, and a line for each sound, the loudest first.
    void Finish() const;
    // A line for each sound: how many decibels the whole mix had in its loudest 0.4 seconds while the sound played. If the sound played
    // several times, the line is about the quietest one, when the fewest other sounds were playing.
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
