#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor {

// The file "cooked.json" of the cook, the tool that builds the game's content. It has the versions of what the cook has written, which the
// backend announces to the game.
struct CookedIndex {
    std::string manifestVersion, configVersion, localizationVersion;
    List<std::string> bundles; // their paths below the cooked folder

    FIELDS(CookedIndex, void, manifestVersion, configVersion, localizationVersion, bundles)
};

// The folder into which the cook has written the content, for programs that read it.
namespace CookedContent {

constexpr const char* IndexFile = "cooked.json";
constexpr const char* BuiltInFile = "builtin.pack";
constexpr const char* StreamingSubfolder = "streaming";
constexpr const char* CdnSubfolder = "cdn";
// The resource kind of built-in text files. The configuration, for instance, is the text "gc".
constexpr const char* TextKind = "text";

// Returns the folder of the cooked content: the one given to `SetFolder`, else that of the environment variable CORVANE_COOKED, else
// "cooked" beside the executable.
std::string Folder();
// The folder stays set until `FrameLoop::Restore`, which tests call between two runs of the game.
void SetFolder(std::string folder);
// The folder of the files that come with the app beside the built-in pack.
std::string StreamingFolder();

// Opens the built-in pack, the file with the content that every part of the game may use, so that its resources are found. If something is
// missing or damaged, this function and `MountAll` log an error and return false. A second call changes nothing.
bool MountBuiltIn();
// Mounts the built-in pack and every bundle, without the assets service: for tests and for showing a single template.
bool MountAll();

}

}
