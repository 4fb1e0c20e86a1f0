#pragma once
#include "tools/cook/Bytes.h"

#include <atomic>
#include <functional>
#include <initializer_list>

namespace Com::Velquor::Cook {

// Stores what the cook has made on disk, under the hash of all that went into it. Threads and processes may share a folder.
class ContentCache {
public:
    explicit ContentCache(std::string folder) : folder(std::move(folder)) {}
    // Deletes results that no cook has used for a month. Call it at the end of a cook, when all that this cook needs has been used. It does
    // its work only once a day.
    static void Tidy(const std::string& folder);

    Bytes Get(std::initializer_list<std::string_view> key, const std::function<std::string()>& make);

    int MadeCount() const { return made; }
    int ReusedCount() const { return reused; }

private:
    std::string folder;
    std::atomic<int> made = 0, reused = 0;
};

}
