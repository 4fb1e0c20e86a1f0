#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

// Reads values in one notation, whatever the player's language. Blanks around a value and a sign are allowed. Nothing if the text isn't
// such a value or the value doesn't fit the type.
namespace Com::Velquor::Parse {

// Only digits, without separators or a decimal point.
std::optional<int> Int(std::string_view text);
std::optional<std::int64_t> Long(std::string_view text);
// Digits with an optional decimal point, commas between thousands, and an exponent. The result is always finite.
std::optional<float> Float(std::string_view text);
std::optional<double> Double(std::string_view text);
// "true" or "false" in any letter case.
std::optional<bool> Bool(std::string_view text);
// Hexadecimal digits without prefix or sign.
std::optional<std::uint64_t> Hex(std::string_view text);
// Reads an amount from a label. Separators are skipped, and a text that is no number gives 0.
std::int64_t Count(std::string_view text);

}
