#pragma once
#include <optional>
#include <string>
#include <string_view>

// Tokens that outlive the process. Each is sealed with a key of the KeyStore, in a file that only its owner can read.
// A name is a plain file name.
namespace Com::Velquor::CredentialStore {

// Nothing if the credential is missing or damaged.
std::optional<std::string> Get(std::string_view name);
// If the disk refuses, that is logged, and the credential is missing later.
void Set(std::string_view name, std::string_view value);
void Remove(std::string_view name);

}
