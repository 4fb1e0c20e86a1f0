/*
 * Converts 128-bit bundle versions between text and bytes, and derives them from content.
 */
#include "engine/assets/Hash128.h"

#include "engine/core/files/Digest.h"

namespace Com::Velquor {

Hash128 Hash128::Parse(std::string_view text) {
    Hash128 hash;
    const std::size_t digits = 2 * hash.bytes.size();
    if (text.size() > digits) return hash;
    // Text "ab" becomes the byte AB and fifteen zeros.
    if (const auto parsed = Digest::FromHex(std::string(text).append(digits - text.size(), '0')))
        parsed->copy(hash.bytes.data(), hash.bytes.size());
    return hash;
}

// Keeps the first half of the SHA-256 digest.
Hash128 Hash128::Of(std::string_view content) { return Parse(Digest::Sha256Hex(content).substr(0, 32)); }

std::string Hash128::ToString() const { return Digest::ToHex({bytes.data(), bytes.size()}); }

}
