/*
 * Finds the folder of cooked bundles and mounts them as resources. `MountAll` starts with the
 * built-in bundle, then follows the index; both go through `Mount`, which remembers each pack by
 * its full path. Packs mounted here are not known to `Bundles`, so `Bundles::UnloadAll` leaves
 * them alone.
 */
#include "engine/assets/CookedContent.h"

#include "engine/assets/Bundles.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/files/Files.h"

#include <cstdlib>
#include <filesystem>

namespace Com::Velquor {

namespace {

struct Mounts : FrameSystem {
    Mounts() : FrameSystem(FramePhase::Arrivals) {}

    void Restore() override {
        for (const auto& pack : byPath.Values()) Resources::Unmount(pack);
        byPath.Clear();
        folder.clear();
    }

    std::string folder;
    Dictionary<std::string, Ptr<BundlePack>> byPath;
};

auto& mounts = *new Mounts;

bool Mount(std::string_view file) {
    const auto path = Files::Combine(CookedContent::Folder(), file);
    // Mounting a file again succeeds without a second pack.
    if (mounts.byPath.Contains(path)) return true;
    try {
        // No CRC is passed, so only the table is checked against its checksum, not the contents.
        const auto pack = Create<BundlePack>(Bundle::Open(path));
        mounts.byPath.Set(path, pack);
        Resources::Mount(pack);
        return true;
    } catch (const BundleError& error) {
        Log::Error("The cooked content [" + path + "] cannot be used: " + error.what());
        return false;
    }
}

}

std::string CookedContent::Folder() {
    // A folder that was set wins over the environment variable, and an empty variable counts as
    // unset. Otherwise a program at /opt/game/run uses /opt/game/cooked.
    if (!mounts.folder.empty()) return mounts.folder;
    if (const char* folder = std::getenv("CORVANE_COOKED"); folder && *folder) return std::filesystem::absolute(folder);
    static const std::string besideProgram = std::filesystem::read_symlink("/proc/self/exe").replace_filename("cooked");
    return besideProgram;
}

void CookedContent::SetFolder(std::string folder) { mounts.folder = std::move(folder); }

std::string CookedContent::StreamingFolder() { return Files::Combine(Folder(), StreamingSubfolder); }

bool CookedContent::MountBuiltIn() { return Mount(BuiltInFile); }

bool CookedContent::MountAll() {
    if (!MountBuiltIn()) return false;
    try {
        const auto index = FromJson<CookedIndex>(Files::Read(Files::Combine(Folder(), IndexFile)).value_or(""));
        bool isComplete = true;
        // Tries the remaining bundles even after one fails, and those that worked stay mounted.
        for (const auto& file : index->bundles) isComplete &= Mount(file);
        return isComplete;
    } catch (const JsonError& error) {
        Log::Error("The index of the cooked content in [" + Folder() + "] cannot be read: " + error.what());
        return false;
    }
}

}
