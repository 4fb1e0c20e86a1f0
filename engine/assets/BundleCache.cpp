/*
 * Keeps bundles on disk and drops them when they are damaged, too old or in the way of a new one.
 * `Store` makes room and leaves the writing to `writes`; it first waits for the write before, so
 * at most one is under way. A file's time of change serves as its last use, which `Load` renews
 * and `MakeRoom` sorts by. `BundleCaches` applies the same operations to the known caches and
 * remembers their total size until a store, a deletion or an opened folder makes it stale.
 */
#include "engine/assets/BundleCache.h"

#include "engine/core/FrameLoop.h"
#include "engine/core/Log.h"
#include "engine/core/files/Files.h"
#include "engine/core/files/LaterWrites.h"
#include "engine/core/values/DateTime.h"
#include "engine/platform/Device.h"

#include <sys/stat.h>
#include <unistd.h>
#include <utime.h>

namespace Com::Velquor {

namespace {

std::time_t Now() { return DateTime::UtcNow().UnixMilliseconds() / 1000; }

// Notes when the file was last used. Its time of change is used for that.
void MarkUsed(const std::string& file, std::time_t when = Now()) {
    const utimbuf times{when, when};
    utime(file.c_str(), &times);
}

struct KnownCaches final : FrameSystem, Object {
    KnownCaches() : FrameSystem(FramePhase::Arrivals) {}

    // Forgets only the cache objects, not the files. `Default` and `Open` create new objects with
    // the default limits when they are next called.
    void Restore() override {
        opened.Clear();
        standard = nullptr;
        spaceOccupied.reset();
    }

    List<Ptr<BundleCache>> opened;
    Ptr<BundleCache> standard;
    std::optional<std::int64_t> spaceOccupied; // in all caches together; empty after a change, until it is measured again
    std::string writtenFile;
};

// Never deleted, so code that runs while the program exits can still use it.
auto& known = *new KnownCaches;
LaterWrites writes;

bool TryDelete(const std::string& path) {
    // Forgotten before the attempt, because a deletion that fails halfway may already have freed
    // some space.
    known.spaceOccupied.reset();
    try {
        Files::Delete(path);
        return true;
    } catch (const FileError& error) {
        Log::Warning(error.what());
        return false;
    }
}

// Deletes a version's folder, and the bundle's folder if it has no other version.
bool DropVersion(const std::string& file) {
    const auto versionFolder = Files::FolderOf(file);
    const bool isGone = TryDelete(versionFolder);
    // rmdir refuses a folder that is not empty, so the bundle's other versions survive this. Its
    // failure is expected and does not count in the result.
    rmdir(Files::FolderOf(versionFolder).c_str());
    return isGone;
}

// Writes the bundle's file into the cache and marks it as just used. Can run on any thread.
void WriteVersion(const std::string& file, const Bundle& bundle, std::time_t now) {
    try {
        Files::Write(file, bundle.File(), Files::Access::Everyone, Files::Safety::Replaceable);
    } catch (const FileError&) {
        const auto versionFolder = Files::FolderOf(file);
        rmdir(versionFolder.c_str()), rmdir(Files::FolderOf(versionFolder).c_str()); // removes the folders if they are empty
        throw;
    }
    // The time was taken in `Store`, so a slow write does not make the bundle look more recently
    // used than it is.
    MarkUsed(file, now);
}

}

const std::string& BundleCache::Path() const {
    writes.Finish();
    return folder;
}

bool BundleCache::IsValid() const { return Files::FolderExists(folder); }

std::int64_t BundleCache::SpaceOccupied() const {
    writes.Finish();
    return Files::Size(folder);
}

std::string BundleCache::FileOf(const std::string& name, const std::string& version) const {
    return Files::Combine(folder, name + "/" + version + "/" + name);
}

bool BundleCache::Contains(const std::string& name, const Hash128& version) const {
    if (!Files::IsSafeName(name)) return false;
    const auto file = FileOf(name, version.ToString());
    // Only the file begun last can be unfinished. Questions about other files need not wait for
    // the disk.
    if (file == known.writtenFile) writes.Finish();
    return Files::Exists(file);
}

Bundle::Shared BundleCache::Load(const std::string& name, const Hash128& version, std::uint32_t crc) {
    // This also refuses unsafe names before a path is built for `Bundle::Open`, and waits if this
    // very file is still being written.
    if (!Contains(name, version)) return {};
    const auto file = FileOf(name, version.ToString());
    try {
        auto bundle = Bundle::Open(file, crc);
        MarkUsed(file);
        return bundle;
    } catch (const BundleError& error) {
        Log::Warning("The cached bundle [" + name + "] is dropped: " + error.what());
        DropVersion(file);
        return {};
    }
}

bool BundleCache::Store(const std::string& name, const Hash128& version, Bundle::Shared bundle) {
    const auto size = std::int64_t(bundle->File().size());
    if (!Files::IsSafeName(name) || size > maximumSize) return false;
    // The previous file must be on disk before `MakeRoom` measures, or it would not be counted.
    writes.Finish();
    MakeRoom(size);
    // `MakeRoom` resets this only when it deletes something, but the new file changes the total in
    // any case.
    known.spaceOccupied.reset();
    known.writtenFile = FileOf(name, version.ToString());
    // The task shares ownership of the bundle, since its bytes must outlive this call. The `true`
    // below therefore means only that the write was handed over; a failure shows up later as a
    // warning.
    writes.Begin([file = known.writtenFile, bundle = std::move(bundle), now = Now()] { WriteVersion(file, *bundle, now); },
                 {&known, [name](const std::string& error) { Log::Warning("The bundle [" + name + "] is not cached: " + error); }});
    return true;
}

// Drops old bundles until there is room for `bytes` more. Ignores files that don't lie where a cached bundle does, as the folder may hold
// others.
void BundleCache::MakeRoom(std::int64_t bytes) {
    struct Stored {
        std::string file;
        std::int64_t size;
        std::time_t lastUse;
    };
    // `bytes` starts as the size of the new file and grows to the total that the cache would have
    // with it.
    List<Stored> all;
    for (const auto& name : Files::FoldersIn(folder))
        for (const auto& version : Files::FoldersIn(Files::Combine(folder, name)))
            if (struct stat status{}; stat(FileOf(name, version).c_str(), &status) == 0) {
                all.Add({FileOf(name, version), status.st_size, status.st_mtime});
                bytes += status.st_size;
            }

    all.Sort([](const Stored& a, const Stored& b) { return a.lastUse < b.lastUse; });
    // Goes from the longest unused to the latest. With a maximum of 100, a new file of 30 and
    // stored ones of 50 and 40, the total is 120: the older 50 goes, which leaves 70, and the 40
    // stays unless it has expired. If a deletion fails, its size stays in the total and a later
    // bundle may have to go instead.
    for (const auto& stored : all)
        if ((bytes > maximumSize || Now() - stored.lastUse > expirationDelay) && DropVersion(stored.file)) bytes -= stored.size;
}

bool BundleCache::ClearVersions(const std::string& name, std::optional<Hash128> kept) {
    if (!Files::IsSafeName(name)) return false;
    writes.Finish();
    // One failed deletion does not end the loop; it only turns the result to false.
    bool isCleared = true;
    for (const auto& version : Files::FoldersIn(Files::Combine(folder, name)))
        if (!kept || version != kept->ToString()) isCleared &= DropVersion(FileOf(name, version));
    return isCleared;
}

bool BundleCache::Clear() {
    writes.Finish();
    bool isCleared = true;
    // Removes whole folders, whether or not a bundle lies in them, but keeps the cache's own
    // folder.
    for (const auto& name : Files::FoldersIn(folder)) isCleared &= TryDelete(Files::Combine(folder, name));
    return isCleared;
}

Ptr<BundleCache> BundleCaches::Default() {
    if (!known.standard) {
        known.standard = Create<BundleCache>(Files::Combine(Device::DataFolder(), "bundle_cache"));
        // If this fails, the cache stays empty, and `Store` reports the reason.
        mkdir(known.standard->Path().c_str(), 0777);
    }
    return known.standard;
}

Ptr<BundleCache> BundleCaches::Open(const std::string& folder) {
    Files::CreateFolder(folder);
    // The files that already lie in a newly added folder count towards the total.
    known.spaceOccupied.reset();
    const auto cache = All().Find([&](const auto& other) { return other->Path() == folder; });
    return cache ? cache : known.opened.Add(Create<BundleCache>(folder));
}

List<Ptr<BundleCache>> BundleCaches::All() {
    auto all = known.opened;
    all.Add(Default());
    return all;
}

std::int64_t BundleCaches::SpaceOccupied() {
    // Must come before measuring, or the remembered total would lack the file that is still being
    // written.
    writes.Finish();
    if (!known.spaceOccupied) {
        known.spaceOccupied = 0;
        for (const auto& cache : All()) *known.spaceOccupied += cache->SpaceOccupied();
    }
    return *known.spaceOccupied;
}

bool BundleCaches::IsVersionCached(const std::string& name, const Hash128& version) {
    return All().Any([&](const auto& cache) { return cache->Contains(name, version); });
}

Bundle::Shared BundleCaches::Load(const std::string& name, const Hash128& version, std::uint32_t crc) {
    // A cache that finds its copy damaged deletes it and returns nothing, so the search goes on
    // with the next one.
    for (const auto& cache : All())
        if (auto bundle = cache->Load(name, version, crc)) return bundle;
    return {};
}

bool BundleCaches::ClearVersions(const std::string& name, std::optional<Hash128> kept) {
    bool isCleared = true;
    // Unlike `&&`, this still clears the remaining caches after one has failed.
    for (const auto& cache : All()) isCleared &= cache->ClearVersions(name, kept);
    return isCleared;
}

}
