#pragma once
#include <array>
#include <string>
#include <string_view>

namespace Com::Velquor {

// The version of a bundle. Its text always has 32 hexadecimal digits, so it is safe as the name of a folder.
struct Hash128 {
    // All zero unless the text is 1 to 32 hexadecimal digits; a short one is filled up with zeros.
    static Hash128 Parse(std::string_view text);
    static Hash128 Of(std::string_view content);

    std::string ToString() const;
    bool operator==(const Hash128&) const = default;

    std::array<char, 16> bytes{};
};

}
