#include "tools/cook/sound/SoundRecipe.h"

#include "tools/cook/Booth.h"

#include <cmath>
#include <cstring>
#include <filesystem>
#include <sstream>

namespace Com::Velquor::Cook {

namespace {

constexpr int Rate = 44100;
constexpr const char* SoundFont = "/usr/share/sounds/sf2/TimGM6mb.sf2";

// The command is split at spaces.
void RunIn(const Booth& booth, const std::string& command) {
    List<std::string> words;
    std::istringstream reader(command);
    for (std::string word; reader >> word;) words.Add(word);
    booth.Run<SoundError>(words);
}

std::vector<float> SamplesOf(const std::string& file) {
    std::vector<float> samples(file.size() / sizeof(float));
    std::memcpy(samples.data(), file.data(), samples.size() * sizeof(float));
    return samples;
}

// Cuts a loop's run-up off and lets its end flow into what precedes its start, so that the two meet. What has no run-up meets its own start
// as in a mirror.
void JoinEnds(std::vector<float>& samples, std::size_t channels, double runUp) {
    const std::size_t start = std::size_t(std::lround(runUp * Rate)) * channels;
    const std::size_t frames = std::min(std::size_t(start > 0 ? Rate / 50 : Rate / 200), samples.size() / channels / 2);
    for (std::size_t frame = 0; frame < frames; ++frame) {
        const float share = float(frame + 1) / float(frames);
        for (std::size_t channel = 0; channel < channels; ++channel) {
            const std::size_t before = start > 0 ? start - (frames - frame) * channels : (frames - frame - 1) * channels;
            float& end = samples[samples.size() - (frames - frame) * channels + channel];
            end += share * (samples[before + channel] - end);
        }
    }
    samples.erase(samples.begin(), samples.begin() + std::ptrdiff_t(start));
}

// The mean power of the loudest 0.4 seconds, in decibels: about what the ear makes of a sound, be it a click or a tune.
double LoudnessOf(const std::vector<float>& samples, std::size_t channels) {
    const std::size_t window = Rate * 4 / 10 * channels;
    double sum = 0, most = 1e-9;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        sum += samples[i] * samples[i] - (i < window ? 0 : samples[i - window] * samples[i - window]);
        most = std::max(most, sum);
    }
    return 10 * std::log10(most / double(window));
}

}

std::string SoundRecipe::Record() const {
    Booth booth;
    const std::size_t channels = channel == "Music" ? 2 : 1;
    const std::string sox = "sox -R -V1 ", format = " -c " + std::to_string(channels) + " ", seconds = std::to_string(runUp + length);
    std::string inputs;
    for (std::size_t i = 0; i < layers.size(); ++i) {
        std::string file = std::to_string(i) + ".wav";
        // A generator without a length would never end.
        RunIn(booth, sox + "-r 44100" + format + "-n " + file + " " + layers[i] + " trim 0 60 pad " + std::to_string(runUp));
        inputs += file + " ";
    }
    if (!midi.empty()) {
        if (!std::filesystem::exists(SoundFont)) throw SoundError("the instruments are missing: install timgm6mb-soundfont");
        booth.Write("tune.mid", midi);
        // It reads only the instruments that play, and works in large pieces: otherwise its start costs more than the tune.
        RunIn(booth, std::string("fluidsynth -niq -C 0 -g 0.4 -r 44100 -z 8192 -o synth.dynamic-sample-loading=1 -O float -F played.wav ") +
                         SoundFont + " tune.mid");
        RunIn(booth, sox + "played.wav" + format + "tune.wav " + (loops ? "trim 0 " + seconds : "") + " norm -1");
        inputs += "tune.wav ";
    }

    std::string ending = length > 0 ? " pad 0 " + seconds + " trim 0 " + seconds : loops ? "" : " reverse silence 1 0.002 -54d reverse";
    if (!loops) ending += " reverse fade h " + std::to_string(length > 0 ? std::min(0.4, length / 4) : 0.01) + " reverse";
    bool isMix = layers.size() + !midi.empty() > 1;
    RunIn(booth, sox + (isMix ? "-m " : "") + inputs + "mix.f32 norm -9 " + effects + ending + " norm -3");
    std::vector<float> samples = SamplesOf(booth.Read("mix.f32"));
    if (loops) {
        JoinEnds(samples, channels, runUp);
        booth.Write("mix.f32", std::string(reinterpret_cast<const char*>(samples.data()), samples.size() * sizeof(float)));
    }
    // Peaks stay 1 dB below the top: the limiter rounds off what would not.
    const double gain = loudness == 0 ? 0 : loudness + 1 - LoudnessOf(samples, channels);
    RunIn(booth, sox + "-r 44100" + format + "mix.f32 -C " + (channel == "Music" ? "1.5" : "3") + " sound.ogg gain " +
                     (gain > 3 ? "-l " : "") + std::to_string(gain) + (loudness == 0 ? "" : " gain -1"));
    return booth.Read("sound.ogg");
}

// The number behind "loop" rises when loops are recorded in another way.
std::string SoundRecipe::Key() const {
    std::string key =
        channel + (loops ? " loop 3 " : " once ") + std::to_string(length) + " " + std::to_string(loudness) + "\n" + effects + "\n";
    for (const std::string& layer : layers) key += layer + "\n";
    return key + midi;
}

}
