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

// A lock that is held while one result is being made. Other cooks that want the same result wait for it, instead of making it as well.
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

using Time = std::filesystem::file_time_type;
using namespace std::chrono_literals;

constexpr auto Day = 24h, Month = 30 * Day;

// Whether the file exists. If so, its time is set to now, at most once a day, as a sign that it is still used.
bool IsThere(const std::string& path) {
    std::error_code failure;
    const Time used = std::filesystem::last_write_time(path, failure);
    if (failure) return false;
    if (const Time now = Time::clock::now(); now - used > Day) std::filesystem::last_write_time(path, now, failure);
    return true;
}

}

void ContentCache::Tidy(const std::string& folder) {
    const std::string stamp = Files::Combine(folder, "tidy");
    std::error_code failure;
    const Time last = std::filesystem::last_write_time(stamp, failure), now = Time::clock::now();
    if (!failure && now - last < Day) return;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder, failure))
        if (file.is_regular_file(failure) && now - file.last_write_time(failure) > Month) std::filesystem::remove(file, failure);
    Files::Write(stamp, "");
}

Bytes ContentCache::Get(std::initializer_list<std::string_view> key, const std::function<std::string()>& make) {
    std::string digests;
    for (const auto part : key) digests += Digest::Sha256Hex(part);
    const auto name = Digest::Sha256Hex(digests).insert(2, "/"), path = Files::Combine(folder, name);
    std::optional<Turn> turn;
    if (!IsThere(path)) turn.emplace(path);
    if (IsThere(path)) {
        ++reused;
    } else {
        Files::Write(path, make());
        ++made;
    }
    return Bytes(folder, name);
}

}
