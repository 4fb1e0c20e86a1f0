#include "tools/cook/run/ContentCache.h"

#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"

namespace Com::Velquor::Cook {

std::string ContentCache::Get(std::initializer_list<std::string_view> key, const std::function<std::string()>& make) {
    std::string digests;
    for (const auto part : key) digests += Digest::Sha256Hex(part);
    const auto path = Files::Combine(folder, Digest::Sha256Hex(digests).insert(2, "/"));
    if (auto bytes = Files::Read(path)) {
        ++reused;
        return std::move(*bytes);
    }
    auto bytes = make();
    Files::Write(path, bytes);
    ++made;
    return bytes;
}

}
