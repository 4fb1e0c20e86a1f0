#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor {

// What the cook has written, as its file "cooked.json" tells. The backend announces these versions.
struct CookedIndex {
    std::string manifestVersion, configVersion, localizationVersion;
    List<std::string> bundles; // their paths below the cooked folder

    FIELDS(CookedIndex, void, manifestVersion, configVersion, localizationVersion, bundles)
};

// The cook's output folder, as a program sees it.
namespace CookedContent {

constexpr const char* IndexFile = "cooked.json";
constexpr const char* BuiltInFile = "builtin.pack";
constexpr const char* StreamingSubfolder = "streaming";
constexpr const char* CdnSubfolder = "cdn";
// The resource kind of built-in text files, such as the configuration, "gc".
constexpr const char* TextKind = "text";

// The folder that was set, else that of the environment variable CORVANE_COOKED, else "cooked" beside the executable.
std::string Folder();
// The folder stays set until `FrameLoop::Restore`.
void SetFolder(std::string folder);
// The files that come with the app beside the built-in pack.
std::string StreamingFolder();

// MountBuiltIn and MountAll log an error and answer false if something is missing or damaged. Mounting twice changes nothing.
bool MountBuiltIn();
// Mounts the built-in pack and every bundle, without the assets service: for tests and for showing a single template.
bool MountAll();

}

}
