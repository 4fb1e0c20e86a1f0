#pragma once
#include <optional>
#include <string>
#include <string_view>

// Encryption of files on the device (AES-256-GCM), which also detects changed files. Throws if the key hasn't KeySize bytes.
namespace Com::Velquor::Cipher {

constexpr int KeySize = 32;

std::string NewKey();
std::string Encrypt(std::string_view plain, std::string_view key);
// Nothing if `key` is wrong, or if a single bit of `sealed` was changed.
std::optional<std::string> Decrypt(std::string_view sealed, std::string_view key);
// Whether the bytes come from `Encrypt`, and aren't plain text such as JSON.
bool IsEncrypted(std::string_view bytes);

}
