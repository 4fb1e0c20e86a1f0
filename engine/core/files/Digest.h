#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Checksums, unguessable values and the text forms of bytes. Hexadecimal results are lower case.
namespace Com::Velquor::Digest {

// For data in several pieces, pass the result for the previous piece as `crc`.
std::uint32_t Crc32(std::string_view bytes, std::uint32_t crc = 0);
std::string Md5Hex(std::string_view bytes);
std::string Sha256Hex(std::string_view bytes);

std::string RandomBytes(int count);
// An id such as "3f2504e0-4f89-41d3-9a0c-0305e82c3301".
std::string NewGuid();

std::string ToHex(std::string_view bytes);
std::optional<std::string> FromHex(std::string_view text);
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

}
