#include "tools/cook/sound/SoundRecipe.h"

#include "tools/cook/Booth.h"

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
        RunIn(booth, std::string("fluidsynth -niq -C 0 -g 0.4 -r 44100 -O float -F played.wav ") + SoundFont + " tune.mid");
        // A loop is played twice and its second round kept: that begins with the echo of its own end.
        RunIn(booth, sox + "played.wav" + format + "tune.wav " + (loops ? "trim " + seconds + " " + seconds : "") + " norm -1");
        inputs += "tune.wav ";
    }

    std::string ending = length > 0 ? " pad 0 " + seconds + " trim 0 " + seconds : loops ? "" : " reverse silence 1 0.002 -54d reverse";
    if (!loops) ending += " reverse fade h " + std::to_string(length > 0 ? std::min(0.4, length / 4) : 0.01) + " reverse";
    bool isMix = layers.size() + !midi.empty() > 1;
    RunIn(booth, sox + (isMix ? "-m " : "") + inputs + "-C 3 sound.ogg norm -9 " + effects + ending + " norm -3");
    return booth.Read("sound.ogg");
}

std::string SoundRecipe::Key() const {
    std::string key = channel + (loops ? " loop " : " once ") + std::to_string(length) + "\n" + effects + "\n";
    for (const std::string& layer : layers) key += layer + "\n";
    return key + midi;
}

}
