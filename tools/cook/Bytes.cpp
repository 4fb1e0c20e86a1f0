/*
 * Keeps a view together with a shared owner of the memory behind it, which is either a string or a
 * mapped file, so that copies stay valid without copying bytes.
 */
#include "tools/cook/Bytes.h"

#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Format.h"

#include <filesystem>

namespace Com::Velquor::Cook {

Bytes::Bytes(std::string bytes) {
    const auto owned = std::make_shared<const std::string>(std::move(bytes));
    keeper = owned;
    view = *owned;
}

Bytes::Bytes(const std::string& folder, const std::string& name) {
    const std::string path = Files::Combine(folder, name);
    if (const auto file = MappedFile::Open(path)) {
        keeper = file;
        view = file->Bytes();
    }
    // With an error code, a file whose time can't be read doesn't throw.
    std::error_code missing;
    stamp = Format("{0} {1} {2}", name, view.size(), std::filesystem::last_write_time(path, missing).time_since_epoch().count());
}

std::string Bytes::Stamp() const { return stamp.empty() ? Digest::Sha256Hex(view) : stamp; }

}
