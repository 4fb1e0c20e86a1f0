#include "tools/cook/sound/SoundRecipe.h"

#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <spawn.h>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

namespace Com::Velquor::Cook {

namespace {

constexpr const char* SoundFont = "/usr/share/sounds/sf2/TimGM6mb.sf2";

// A folder for the files that pass between the programs, gone with the object.
class Booth {
public:
    Booth() : folder(std::filesystem::temp_directory_path() / "cook-sound-XXXXXX") {
        if (!mkdtemp(folder.data())) throw SoundError("cannot make a temporary folder");
    }
    ~Booth() {
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
    }

    void Write(const std::string& name, const std::string& bytes) const { std::ofstream(folder + "/" + name, std::ios::binary) << bytes; }

    std::string Read(const std::string& name) const {
        std::ostringstream bytes;
        bytes << std::ifstream(folder + "/" + name, std::ios::binary).rdbuf();
        return bytes.str();
    }

    // The command is split at spaces; no shell sees it.
    void Run(const std::string& command) const {
        std::vector<std::string> words;
        std::istringstream reader(command);
        for (std::string word; reader >> word;) words.push_back(word);
        std::vector<char*> arguments;
        for (std::string& word : words) arguments.push_back(word.data());
        arguments.push_back(nullptr);

        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_addchdir_np(&actions, folder.c_str());
        posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, "log", O_WRONLY | O_CREAT | O_TRUNC, 0600);
        posix_spawn_file_actions_adddup2(&actions, STDERR_FILENO, STDOUT_FILENO);
        pid_t process = 0;
        int error = posix_spawnp(&process, arguments[0], &actions, nullptr, arguments.data(), environ), status = 0;
        posix_spawn_file_actions_destroy(&actions);
        if (error != 0) throw SoundError("cannot start " + words[0] + ": is it installed?");
        if (waitpid(process, &status, 0) == process && status == 0) return;
        std::string log = Read("log");
        throw SoundError(log.empty() ? words[0] + " failed" : log.substr(0, log.find('\n')));
    }

private:
    std::string folder;
};

}

std::string SoundRecipe::Record() const {
    Booth booth;
    std::string sox = "sox -R -V1 ", format = channel == "Music" ? " -c 2 " : " -c 1 ", seconds = std::to_string(length), inputs;
    for (std::size_t i = 0; i < layers.size(); ++i) {
        std::string file = std::to_string(i) + ".wav";
        // A generator without a length would never end.
        booth.Run(sox + "-r 44100" + format + "-n " + file + " " + layers[i] + " trim 0 60");
        inputs += file + " ";
    }
    if (!midi.empty()) {
        if (!std::filesystem::exists(SoundFont)) throw SoundError("the instruments are missing: install timgm6mb-soundfont");
        booth.Write("tune.mid", midi);
        booth.Run(std::string("fluidsynth -niq -C 0 -g 0.4 -r 44100 -O float -F played.wav ") + SoundFont + " tune.mid");
        // A loop is played twice and its second round kept: that begins with the echo of its own end.
        booth.Run(sox + "played.wav" + format + "tune.wav " + (loops ? "trim " + seconds + " " + seconds : "") + " norm -1");
        inputs += "tune.wav ";
    }

    std::string ending = length > 0 ? " pad 0 " + seconds + " trim 0 " + seconds : loops ? "" : " reverse silence 1 0.002 -54d reverse";
    if (!loops) ending += " reverse fade h " + std::to_string(length > 0 ? std::min(0.4, length / 4) : 0.01) + " reverse";
    bool isMix = layers.size() + !midi.empty() > 1;
    booth.Run(sox + (isMix ? "-m " : "") + inputs + "-C 3 sound.ogg norm -9 " + effects + ending + " norm -3");
    return booth.Read("sound.ogg");
}

std::string SoundRecipe::Key() const {
    std::string key = channel + (loops ? " loop " : " once ") + std::to_string(length) + "\n" + effects + "\n";
    for (const std::string& layer : layers) key += layer + "\n";
    return key + midi;
}

}
