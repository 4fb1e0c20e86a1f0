#pragma once
#include <array>
#include <string>
#include <string_view>

namespace Com::Velquor {

// The version of a bundle. Its text is always 32 hexadecimal digits, so it can name a folder wherever it came from.
struct Hash128 {
    // All zero unless the text is 1 to 32 hexadecimal digits; a short one is filled up with zeros.
    static Hash128 Parse(std::string_view text);
    static Hash128 Of(std::string_view content);

    std::string ToString() const;
    bool operator==(const Hash128&) const = default;

    std::array<char, 16> bytes{};
};

}
