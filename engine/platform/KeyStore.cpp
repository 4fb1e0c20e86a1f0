#include "engine/platform/KeyStore.h"

#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"
#include "engine/platform/Device.h"

namespace Com::Velquor {

std::string KeyStore::Key(std::string_view name) {
    if (!Files::IsSafeName(name)) throw std::invalid_argument("A key's name must be a plain file name");
    const std::string path = Files::Combine(Device::DataFolder(), "keys/" + std::string(name) + ".key");
    const std::optional<std::string> stored = Files::Read(path);
    if (stored && stored->size() == KeySize) return *stored;
    // It may be readable again tomorrow, and a new key would lock the player out of their data for good.
    if (!stored && Files::Exists(path)) throw std::runtime_error("The key " + std::string(name) + " cannot be read");

    const std::string key = Digest::RandomBytes(KeySize);
    Files::Write(path, key, Files::Access::OwnerOnly);
    return key;
}

}
