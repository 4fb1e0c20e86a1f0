#include "engine/platform/KeyStore.h"

#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"
#include "engine/platform/Device.h"

namespace Com::Velquor {
namespace {

// Returns the content of the second of a key's two files: the key, and a digest that shows whether the file is intact.
std::string WithDigest(const std::string& key) { return key + Digest::Md5Hex(key); }

std::optional<std::string> StoredKey(const std::string& path, const std::string& copyPath) {
    if (const auto copy = Files::Read(copyPath); copy && *copy == WithDigest(copy->substr(0, KeyStore::KeySize)))
        return copy->substr(0, KeyStore::KeySize);
    const auto first = Files::Read(path);
    return first && first->size() == KeyStore::KeySize ? first : std::nullopt;
}

// Repairs one of the key's two files. It doesn't wait for the disk, as the other file already has the key.
void RestoreKeyFile(const std::string& path, const std::string& bytes) {
    if (Files::Read(path) == bytes) return;
    try {
        if (Files::Exists(path)) Files::Move(path, path + ".damaged-" + Digest::NewGuid());
        Files::Write(path, bytes, Files::Access::OwnerOnly, Files::Safety::Replaceable);
    } catch (const FileError&) {
        // No harm is done: the other file has the key, and the next call of `Key` tries again.
    }
}

}

std::string KeyStore::Key(std::string_view name) {
    if (!Files::IsSafeName(name)) throw std::invalid_argument("A key's name must be a plain file name");
    const std::string path = Files::Combine(Device::DataFolder(), "keys/" + std::string(name) + ".key");
    const std::string copyPath = path + ".bak";
    std::optional<std::string> key = StoredKey(path, copyPath);
    if (!key) {
        // If there are files, but none can be read, throws instead of making a new key. They may be readable again tomorrow, and a new key
        // would lock the player out of his data for good.
        if (Files::Exists(path) || Files::Exists(copyPath)) throw std::runtime_error("The key " + std::string(name) + " cannot be read");
        key = Digest::RandomBytes(KeySize);
        Files::Write(path, *key, Files::Access::OwnerOnly);
    }
    RestoreKeyFile(path, *key);
    RestoreKeyFile(copyPath, WithDigest(*key));
    return *key;
}

}
