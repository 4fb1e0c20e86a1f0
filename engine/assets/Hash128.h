#pragma once
#include <array>
#include <string>
#include <string_view>

namespace Com::Velquor {

// The version of a bundle. Its text always has 32 hexadecimal digits, so it is safe as the name of a folder.
struct Hash128 {
    // Reads up to 32 hexadecimal digits, and adds zeros at the end if there are fewer. Returns all zeros for any other text.
    static Hash128 Parse(std::string_view text);
    static Hash128 Of(std::string_view content);

    std::string ToString() const;
    bool operator==(const Hash128&) const = default;

    std::array<char, 16> bytes{};
};

}
