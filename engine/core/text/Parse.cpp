/*
 * Reads numbers with std::from_chars, which ignores the locale, and accepts a text only if it is
 * used up to its end. ReadSigned first removes blanks and a plus sign, and ReadReal also handles
 * commas and turns down infinities. Failure is an empty optional, which Count turns into 0.
 */
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include <charconv>
#include <cmath>

namespace Com::Velquor::Parse {

namespace {

template <class Number, class... Options> std::optional<Number> ReadAll(std::string_view text, Options... options) {
    Number value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, options...);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

template <class Number> std::optional<Number> ReadSigned(std::string_view text) {
    text = Text::TrimView(text);
    // from_chars takes a minus but no plus. "+-5" keeps its plus and therefore fails.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    return ReadAll<Number>(text);
}

template <class Real> std::optional<Real> ReadReal(std::string_view text) {
    std::optional<Real> value;
    // Commas must come after the first digit and before a point or exponent: 1,234.5 is read as
    // 1234.5, while ",5" and "1.5,0" give nothing.
    const std::size_t comma = text.find(',');
    if (comma == std::string_view::npos) value = ReadSigned<Real>(text);
    else if (text.find_first_of("0123456789") < comma && text.rfind(',') < text.find_first_of(".eE"))
        value = ReadSigned<Real>(Text::Replace(text, ",", ""));
    // from_chars also reads "inf" and "nan", which are dropped here.
    return value && std::isfinite(*value) ? value : std::nullopt;
}

}

std::optional<int> Int(std::string_view text) { return ReadSigned<int>(text); }
std::optional<std::int64_t> Long(std::string_view text) { return ReadSigned<std::int64_t>(text); }
std::optional<float> Float(std::string_view text) { return ReadReal<float>(text); }
std::optional<double> Double(std::string_view text) { return ReadReal<double>(text); }
std::optional<std::uint64_t> Hex(std::string_view text) { return ReadAll<std::uint64_t>(text, 16); }
std::int64_t Count(std::string_view text) { return Long(Text::Replace(text, ",", "")).value_or(0); }

std::optional<bool> Bool(std::string_view text) {
    text = Text::TrimView(text);
    if (Text::EqualsIgnoreCase(text, "true")) return true;
    if (Text::EqualsIgnoreCase(text, "false")) return false;
    return std::nullopt;
}

}
