#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

// Reads values in the invariant form. Blanks around and a leading sign are allowed; what does not parse or fit gives nothing.
namespace Com::Velquor::Parse {

// Digits only: no separators, no point.
std::optional<int> Int(std::string_view text);
std::optional<std::int64_t> Long(std::string_view text);
// Digits with a point, thousands commas and an exponent; always finite.
std::optional<float> Float(std::string_view text);
std::optional<double> Double(std::string_view text);
// "true" or "false" in any letter case.
std::optional<bool> Bool(std::string_view text);
// Hexadecimal digits without prefix or sign.
std::optional<std::uint64_t> Hex(std::string_view text);
// An amount read back from a label: separators are skipped, and anything that is no number is 0.
std::int64_t Count(std::string_view text);

}
