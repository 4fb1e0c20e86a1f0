#pragma once
#include <optional>
#include <string>
#include <string_view>

// Authenticated encryption (AES-256-GCM) for what is kept on the device. A key of another size than KeySize throws.
namespace Com::Velquor::Cipher {

constexpr int KeySize = 32;

std::string NewKey();
std::string Encrypt(std::string_view plain, std::string_view key);
// Nothing if `key` is wrong, or if a single bit of `sealed` was changed.
std::optional<std::string> Decrypt(std::string_view sealed, std::string_view key);
// Whether the bytes come from `Encrypt`, and aren't plain text such as JSON.
bool IsEncrypted(std::string_view bytes);

}
