#pragma once
#include "engine/assets/Bundle.h"
#include "engine/assets/Hash128.h"
#include "engine/core/List.h"

namespace Com::Velquor {

// Downloaded bundles on disk, as <folder>/<name>/<version>/<name>. A bundle whose name could lead out of the folder is never stored.
// Another thread writes the files, one at a time. All functions that need them wait until they are written. A power cut may damage a file:
// `Load` notices that by its checksum and deletes it.
class BundleCache {
public:
    explicit BundleCache(std::string folder) : folder(std::move(folder)) {}

    const std::string& Path() const;
    // Whether the cache's folder still exists.
    bool IsValid() const;
    std::int64_t SpaceOccupied() const;
    std::int64_t SpaceFree() const { return std::max<std::int64_t>(maximumSize - SpaceOccupied(), 0); }

    std::int64_t MaximumSize() const { return maximumSize; }
    void SetMaximumSize(std::int64_t bytes) { maximumSize = bytes; }
    int ExpirationDelay() const { return expirationDelay; }
    void SetExpirationDelay(int seconds) { expirationDelay = seconds; }

    bool Contains(const std::string& name, const Hash128& version) const;
    // Reads a stored bundle. Returns nothing if it is missing or damaged, and deletes it if it is damaged.
    Bundle::Shared Load(const std::string& name, const Hash128& version, std::uint32_t crc);
    // Stores a bundle. To make room, deletes expired bundles, and then those that were used longest ago. Returns false if the bundle is
    // larger than the whole cache. If the disk is full, only logs a warning.
    bool Store(const std::string& name, const Hash128& version, Bundle::Shared bundle);

    // Deletes all stored versions of the bundle except `kept`. Both Clear functions return false if something could not be deleted.
    bool ClearVersions(const std::string& name, std::optional<Hash128> kept = {});
    bool Clear();

private:
    std::string FileOf(const std::string& name, const std::string& version) const;
    void MakeRoom(std::int64_t bytes);

    std::string folder;
    std::int64_t maximumSize = std::int64_t{4} << 30;
    int expirationDelay = 150 * 86'400;
};

// The caches that the engine knows, in the order in which it searches them. The default one lies in the data folder and is the last.
namespace BundleCaches {

Ptr<BundleCache> Default();
// The cache in that folder. If there is none yet, it is created. Throws FileError.
Ptr<BundleCache> Open(const std::string& folder);
List<Ptr<BundleCache>> All();
// The bytes in all caches. Cheap: the disk is measured again only after a change.
std::int64_t SpaceOccupied();

bool IsVersionCached(const std::string& name, const Hash128& version);
// Loads the bundle from the first cache that has it undamaged; else the result is empty.
Bundle::Shared Load(const std::string& name, const Hash128& version, std::uint32_t crc);
bool ClearVersions(const std::string& name, std::optional<Hash128> kept = {});

}

}
