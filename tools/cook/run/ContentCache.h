#pragma once
#include <atomic>
#include <functional>
#include <string>
#include <string_view>

namespace Com::Velquor::Cook {

// Results on disk, named by the hash of all that went into them. Threads and processes may share a folder.
class ContentCache {
public:
    explicit ContentCache(std::string folder) : folder(std::move(folder)) {}

    std::string Get(std::initializer_list<std::string_view> key, const std::function<std::string()>& make);

    int MadeCount() const { return made; }
    int ReusedCount() const { return reused; }

private:
    std::string folder;
    std::atomic<int> made = 0, reused = 0;
};

}
