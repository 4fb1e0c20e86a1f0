#pragma once
#include "engine/core/values/DateTime.h"

#include <optional>
#include <span>
#include <string>

namespace Com::Velquor {

// The options that the command line can set.
struct ApplicationOptions {
    static const char* const Usage;
    // Reads the words of the command line. Throws `std::invalid_argument` at the first one that it doesn't understand.
    void Read(std::span<const char* const> arguments);

    std::string title, scene;
    std::string cookedFolder, dataFolder, pictureFolder = "pictures";
    std::string script, show, picture, record;
    std::string backend, link;
    // Called once the device and the content are open, before the first scene.
    void (*prepare)(const ApplicationOptions&) = nullptr;
    std::optional<int> frames;
    std::optional<DateTime> day;
    int width = 0, height = 0;
    bool isPortrait = false, isOffScreen = false, isRealTime = false, isMuted = false;
};

// The process of a game: opens device, content, window and sound, and runs 30 frames a second until the player or a script ends it.
// Off screen nobody watches, so frames follow each other at once and are drawn only for pictures.
class Application {
public:
    // Runs the game until it ends, and returns the exit code. The command line can override `options`.
    static int Main(int argumentCount, const char* const* arguments, ApplicationOptions options);
};

}
