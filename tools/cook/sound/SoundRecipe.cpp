#include "tools/cook/sound/SoundRecipe.h"

#include "tools/cook/Booth.h"
#include "tools/cook/sound/Synthesizer.h"
#include "tools/cook/sound/Vorbis.h"

#include <cmath>
#include <cstring>
#include <sstream>

namespace Com::Velquor::Cook {

namespace {

// Runs a command whose words are separated by spaces.
void RunIn(const Booth& booth, const std::string& command) {
    List<std::string> words;
    std::istringstream reader(command);
    for (std::string word; reader >> word;) words.Add(word);
    booth.Run<SoundError>(words);
}

std::vector<float> SamplesOf(const std::string& bytes) {
    std::vector<float> samples(bytes.size() / sizeof(float));
    std::memcpy(samples.data(), bytes.data(), samples.size() * sizeof(float));
    return samples;
}

void Normalize(std::vector<float>& samples, double decibels) {
    float peak = 1e-6f;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    const float gain = float(std::pow(10, decibels / 20)) / peak;
    for (float& sample : samples) sample *= gain;
}

std::vector<float> ToMono(const std::vector<float>& stereo) {
    std::vector<float> mono(stereo.size() / 2);
    for (std::size_t i = 0; i < mono.size(); ++i) mono[i] = (stereo[2 * i] + stereo[2 * i + 1]) / 2;
    return mono;
}

// Ends a sound after `seconds` or, if that is 0, where it falls silent.
void End(std::vector<float>& samples, std::size_t channels, double seconds) {
    constexpr float silence = 0.004f; // what counts as silence in a sound whose peak is at -3 dB
    std::size_t frames = std::size_t(std::lround(seconds * SampleRate)), fade = std::size_t(std::min(0.4, seconds / 4) * SampleRate);
    if (seconds == 0) {
        const auto last = std::find_if(samples.rbegin(), samples.rend(), [](float sample) { return std::abs(sample) > silence; });
        frames = std::size_t(samples.rend() - last) / channels + 1;
        fade = std::min<std::size_t>(frames, SampleRate / 100);
    }
    samples.resize(frames * channels);
    for (std::size_t i = 0; i < fade * channels; ++i)
        samples[samples.size() - 1 - i] *= float(0.5 - 0.5 * std::cos(M_PI * double(i / channels) / double(fade)));
}

// Makes a sound repeat without a click. Its end is blended into the `runUp` seconds before its beginning, which are then cut off. If there
// are none, its end is blended into its beginning played backwards.
void JoinEnds(std::vector<float>& samples, std::size_t channels, double runUp) {
    const std::size_t start = std::size_t(std::lround(runUp * SampleRate)) * channels;
    const std::size_t frames = std::min(std::size_t(start > 0 ? SampleRate / 50 : SampleRate / 200), samples.size() / channels / 2);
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
    constexpr std::size_t steps = 40;
    const std::size_t step = SampleRate / 100 * channels;
    // For each hundredth of a second, the power of all samples before it. The difference of two sums is the power of what lies between
    // them.
    std::vector<double> sums{0};
    const float* const end = samples.data() + samples.size();
    for (const float* sample = samples.data(); sample < end;) {
        double sum = sums.back();
        for (const float* next = std::min(end, sample + step); sample < next; ++sample) sum += *sample * *sample;
        sums.push_back(sum);
    }
    double most = 1e-9;
    for (std::size_t i = 1; i < sums.size(); ++i) most = std::max(most, sums[i] - sums[i - std::min(i, steps)]);
    return 10 * std::log10(most / double(steps * step));
}

// Makes the samples as loud as `loudness` says. Peaks stay 1 dB below the maximum: higher ones are rounded off, so that the rest can be
// louder.
std::vector<float> WithLoudness(const std::vector<float>& samples, std::size_t channels, double loudness) {
    constexpr float top = 0.89f, straight = 0.6f;
    std::vector<float> louder = samples;
    double decibels = 0;
    for (int pass = 0; pass < 4; ++pass) {
        const double missing = loudness - LoudnessOf(louder, channels);
        if (std::abs(missing) < 0.05) break;
        const float gain = float(std::pow(10, (decibels += missing) / 20));
        for (std::size_t i = 0; i < samples.size(); ++i) {
            louder[i] = samples[i] * gain;
            if (const float excess = std::abs(louder[i]) - straight; excess > 0)
                louder[i] = std::copysign(straight + (top - straight) * std::tanh(excess / (top - straight)), louder[i]);
        }
    }
    return louder;
}

// Mixes the tune, which may be empty, with the recipe's layers, and applies the recipe's effects to the mixture.
std::vector<float> Mix(const SoundRecipe& recipe, std::vector<float> tune, std::size_t channels) {
    const Booth booth;
    const std::string sox = "sox -R -V1 ", format = "-r 44100 -c " + std::to_string(channels) + " ";
    std::string inputs;
    for (const std::string& layer : recipe.layers) {
        const std::string input = format + std::to_string(&layer - recipe.layers.data()) + ".f32 ";
        // Cuts each layer after 60 seconds, as a generator without a length would never end.
        RunIn(booth, sox + format + "-n " + input + layer + " trim 0 60 pad " + std::to_string(recipe.runUp));
        inputs += input;
    }
    if (!tune.empty()) {
        Normalize(tune, -1);
        booth.Write("tune.f32", {reinterpret_cast<const char*>(tune.data()), tune.size() * sizeof(float)});
        inputs += format + "tune.f32 ";
    }
    const bool isMix = recipe.layers.size() + !tune.empty() > 1;
    RunIn(booth, sox + (isMix ? "-m " : "") + inputs + format + "mix.f32 norm -9 " + recipe.effects);
    return SamplesOf(booth.Read("mix.f32"));
}

}

std::string SoundRecipe::Record() const {
    const std::size_t channels = channel == "Music" ? 2 : 1;
    std::vector<float> samples;
    if (!midi.empty()) {
        samples = PlayMidi(midi, effects.empty() ? runUp + length : 0);
        if (channels == 1) samples = ToMono(samples);
    }
    if (!layers.empty() || !effects.empty()) samples = Mix(*this, std::move(samples), channels);

    Normalize(samples, -3);
    if (loops) {
        if (length > 0) samples.resize(std::size_t(std::lround((runUp + length) * SampleRate)) * channels);
        JoinEnds(samples, channels, runUp);
    } else {
        End(samples, channels, length);
    }
    return PackVorbis(WithLoudness(samples, channels, loudness), int(channels), channel == "Music" ? 0.27f : 0.3f);
}

// The key begins with a version number. Raise it whenever `Record` makes other sounds from the same recipe.
std::string SoundRecipe::Key() const {
    std::string key =
        "6 " + channel + (loops ? " loop " : " once ") + std::to_string(length) + " " + std::to_string(loudness) + "\n" + effects + "\n";
    for (const std::string& layer : layers) key += layer + "\n";
    return key + midi;
}

}
