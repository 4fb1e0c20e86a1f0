#include "tools/cook/run/ContentCache.h"

#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"

#include <fcntl.h>
#include <filesystem>
#include <optional>
#include <sys/file.h>
#include <unistd.h>

namespace Com::Velquor::Cook {

namespace {

// The turn to make one result. Cooks of several checkouts that want the same one wait for the first instead of all making it.
class Turn {
public:
    explicit Turn(const std::filesystem::path& result) : path(result.string() + ".turn") {
        std::filesystem::create_directories(result.parent_path());
        file = open(path.c_str(), O_CREAT | O_RDONLY | O_CLOEXEC, 0600);
        flock(file, LOCK_EX);
    }
    Turn(const Turn&) = delete;
    ~Turn() {
        unlink(path.c_str());
        close(file);
    }

private:
    std::string path;
    int file;
};

}

Bytes ContentCache::Get(std::initializer_list<std::string_view> key, const std::function<std::string()>& make) {
    std::string digests;
    for (const auto part : key) digests += Digest::Sha256Hex(part);
    const auto name = Digest::Sha256Hex(digests).insert(2, "/"), path = Files::Combine(folder, name);
    std::optional<Turn> turn;
    if (!Files::Exists(path)) turn.emplace(path);
    if (Files::Exists(path)) {
        ++reused;
    } else {
        Files::Write(path, make());
        ++made;
    }
    return Bytes(folder, name);
}

}
