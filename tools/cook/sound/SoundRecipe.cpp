#include "tools/cook/sound/SoundRecipe.h"

#include "tools/cook/Booth.h"

#include <cmath>
#include <cstring>
#include <filesystem>
#include <sstream>

namespace Com::Velquor::Cook {

namespace {

constexpr const char* SoundFont = "/usr/share/sounds/sf2/TimGM6mb.sf2";

// The command is split at spaces.
void RunIn(const Booth& booth, const std::string& command) {
    List<std::string> words;
    std::istringstream reader(command);
    for (std::string word; reader >> word;) words.Add(word);
    booth.Run<SoundError>(words);
}

// The mean power of the loudest 0.4 seconds, in decibels: about what the ear makes of a sound, be it a click or a tune.
double LoudnessOf(const std::string& floats, int channels) {
    std::vector<float> samples(floats.size() / sizeof(float));
    std::memcpy(samples.data(), floats.data(), samples.size() * sizeof(float));
    const std::size_t window = 44100 * 4 / 10 * channels;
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
    std::string sox = "sox -R -V1 ", format = channel == "Music" ? " -c 2 " : " -c 1 ", seconds = std::to_string(length), inputs;
    for (std::size_t i = 0; i < layers.size(); ++i) {
        std::string file = std::to_string(i) + ".wav";
        // A generator without a length would never end.
        RunIn(booth, sox + "-r 44100" + format + "-n " + file + " " + layers[i] + " trim 0 60");
        inputs += file + " ";
    }
    if (!midi.empty()) {
        if (!std::filesystem::exists(SoundFont)) throw SoundError("the instruments are missing: install timgm6mb-soundfont");
        booth.Write("tune.mid", midi);
        // It reads only the instruments that play, and works in large pieces: otherwise its start costs more than the tune.
        RunIn(booth, std::string("fluidsynth -niq -C 0 -g 0.4 -r 44100 -z 8192 -o synth.dynamic-sample-loading=1 -O float -F played.wav ") +
                         SoundFont + " tune.mid");
        // Without its run-up, a loop begins with the echo of its own end.
        RunIn(booth,
              sox + "played.wav" + format + "tune.wav " + (loops ? "trim " + std::to_string(runUp) + " " + seconds : "") + " norm -1");
        inputs += "tune.wav ";
    }

    std::string ending = length > 0 ? " pad 0 " + seconds + " trim 0 " + seconds : loops ? "" : " reverse silence 1 0.002 -54d reverse";
    if (!loops) ending += " reverse fade h " + std::to_string(length > 0 ? std::min(0.4, length / 4) : 0.01) + " reverse";
    bool isMix = layers.size() + !midi.empty() > 1;
    const std::string mix = sox + (isMix ? "-m " : "") + inputs, finish = " norm -9 " + effects + ending + " norm -3";
    if (loudness == 0) {
        RunIn(booth, mix + "-C 3 sound.ogg" + finish);
    } else {
        RunIn(booth, mix + "mix.f32" + finish);
        // Peaks stay 1 dB below the top: the limiter rounds off what would not.
        const double gain = loudness + 1 - LoudnessOf(booth.Read("mix.f32"), channel == "Music" ? 2 : 1);
        RunIn(booth,
              sox + "-r 44100" + format + "mix.f32 -C 3 sound.ogg gain " + (gain > 3 ? "-l " : "") + std::to_string(gain) + " gain -1");
    }
    return booth.Read("sound.ogg");
}

std::string SoundRecipe::Key() const {
    std::string key =
        channel + (loops ? " loop " : " once ") + std::to_string(length) + " " + std::to_string(loudness) + "\n" + effects + "\n";
    for (const std::string& layer : layers) key += layer + "\n";
    return key + midi;
}

}
