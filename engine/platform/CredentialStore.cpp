/*
 * Keeps each token in a file of its own under `keys/` in the data folder, encrypted with one key
 * that KeyStore holds for all of them. `Get` and `Set` share the helpers for path and key, so a
 * change there makes stored tokens unreadable.
 */
#include "engine/platform/CredentialStore.h"

#include "engine/core/Delegate.h"
#include "engine/core/files/Cipher.h"
#include "engine/core/files/Files.h"
#include "engine/platform/Device.h"
#include "engine/platform/KeyStore.h"

namespace Com::Velquor {
namespace {

std::string CredentialPath(std::string_view name) {
    if (!Files::IsSafeName(name)) throw std::invalid_argument("A credential's name must be a plain file name");
    return Files::Combine(Device::DataFolder(), "keys/" + std::string(name) + ".credential");
}

std::string CredentialKey() { return KeyStore::Key("credentials"); }

}

std::optional<std::string> CredentialStore::Get(std::string_view name) {
    std::optional<std::string> value;
    // The path is built outside `Guarded`, so a bad name throws to the caller, while a failed key
    // or decryption leaves `value` empty.
    if (const auto sealed = Files::Read(CredentialPath(name))) Guarded([&] { value = Cipher::Decrypt(*sealed, CredentialKey()); });
    return value;
}

void CredentialStore::Set(std::string_view name, std::string_view value) {
    const std::string path = CredentialPath(name);
    Guarded([&] { Files::Write(path, Cipher::Encrypt(value, CredentialKey()), Files::Access::OwnerOnly); });
}

void CredentialStore::Remove(std::string_view name) { Files::Delete(CredentialPath(name)); }

}
