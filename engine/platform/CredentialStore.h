#pragma once
#include <optional>
#include <string>
#include <string_view>

// Tokens that are kept after the process ends. Each is encrypted with a key of the KeyStore, in a file that only its owner can read. A
// token's name becomes the name of its file.
namespace Com::Velquor::CredentialStore {

// Nothing if the credential is missing or damaged.
std::optional<std::string> Get(std::string_view name);
// If the file can't be written, that is logged, and `Get` finds nothing later.
void Set(std::string_view name, std::string_view value);
void Remove(std::string_view name);

}
