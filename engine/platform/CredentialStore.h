#pragma once
#include <optional>
#include <string>
#include <string_view>

// Tokens that are kept after the process ends. Each is encrypted with a key of the KeyStore, in a file that only its owner can read. A
// token's name becomes the name of its file.
namespace Com::Velquor::CredentialStore {

// Returns the stored token; nothing if it is missing or damaged.
std::optional<std::string> Get(std::string_view name);
// Stores a token. If its file can't be written, only logs that, and `Get` finds nothing later.
void Set(std::string_view name, std::string_view value);
void Remove(std::string_view name);

}
