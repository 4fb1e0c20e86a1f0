#include "engine/audio/MixRecorder.h"

#include "engine/audio/AudioDevice.h"
#include "engine/audio/Sound.h"
#include "engine/core/files/Files.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <map>

namespace Com::Velquor {

namespace {

constexpr std::size_t Rate = 44100, Channels = 2, Window = Rate * 4 / 10;
// These say how much of a sound is measured to find out how loud it is. A sound up to `LongestJingle` seconds is measured whole, as it is
// often loudest at its end. A longer one is music. Only its first `Opening` seconds are measured, as other sounds soon mix with it.
constexpr double LongestJingle = 8, Opening = 2;

}

MixRecorder::MixRecorder(std::string file) : file(std::move(file)) { AudioDevice::OpenRecorder(Channels); }

void MixRecorder::Record(double seconds) {
    for (const Ptr<Sound>& sound : AudioDevice::TakeStarted()) {
        const double length = sound->Length() > LongestJingle ? Opening : sound->Length();
        moments.push_back({sound->Id(), samples.size() / Channels, std::size_t(length * Rate)});
    }
    for (const float sample : AudioDevice::Record(seconds)) samples.push_back(sample);
}

std::string MixRecorder::Report() const {
    std::vector<double> energy{0};
    for (std::size_t i = 0; i < samples.size(); i += Channels)
        energy.push_back(energy.back() + (double(samples[i]) * samples[i] + double(samples[i + 1]) * samples[i + 1]) / Channels);
    // For each sound, the loudness that the report gives, and how often the sound started.
    std::map<std::string, std::pair<double, int>> sounds;
    for (const auto& [sound, start, length] : moments) {
        double most = 1e-9;
        for (std::size_t at = start; at + Window < energy.size() && (at == start || at + Window <= start + length); at += Rate / 100)
            most = std::max(most, (energy[at + Window] - energy[at]) / double(Window));
        auto& [least, count] = sounds[sound];
        least = count++ == 0 ? most : std::min(least, most);
    }
    std::vector<std::pair<double, std::string>> lines;
    for (const auto& [sound, level] : sounds) {
        char line[160];
        std::snprintf(line, sizeof line, "%6.1f dB %4d × %s\n", 10 * std::log10(level.first), level.second, sound.c_str());
        lines.emplace_back(level.first, line);
    }
    std::ranges::sort(lines, std::greater());
    std::string report;
    for (const auto& line : lines) report += line.second;
    return report;
}

void MixRecorder::Finish() const {
    std::fputs(Report().c_str(), stdout);
    std::string wav;
    const auto add = [&](std::uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) wav += char(value >> (8 * i));
    };
    const auto size = std::uint32_t(samples.size() * 2);
    wav += "RIFF", add(36 + size, 4), wav += "WAVEfmt ", add(16, 4), add(1, 2), add(Channels, 2); // 1 means plain samples (PCM)
    add(Rate, 4), add(Rate * Channels * 2, 4), add(Channels * 2, 2), add(16, 2), wav += "data", add(size, 4);
    for (const float sample : samples) add(std::uint32_t(std::lround(std::clamp(sample, -1.f, 1.f) * INT16_MAX)), 2);
    Files::Write(file, wav);
}

}
