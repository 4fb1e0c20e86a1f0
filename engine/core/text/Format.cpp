/*
 * Turns values into text and puts them into patterns. AppendFormatted looks for braces and passes
 * each field to AppendField, which reads index, width and format and has the argument append
 * itself. Numbers go through Digits, except for hexadecimal ones, whole ones without a format, and
 * reals that aren't finite. AppendCount uses Digits as well, but without a pattern.
 */
#include "engine/core/text/Format.h"
#include "engine/core/Log.h"
#include "engine/core/text/Digits.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include <algorithm>
#include <charconv>
#include <cmath>

namespace Com::Velquor {

namespace {

constexpr int FloatDigits = 7;
constexpr int DoubleDigits = 15;
// A greater width makes the placeholder a broken one, instead of padding the text with millions of
// blanks.
constexpr int WidestField = 1000;

Digits DigitsOf(std::int64_t value) {
    const auto bits = static_cast<std::uint64_t>(value);
    // Negating the unsigned bits also works for the smallest 64-bit number, whose magnitude
    // doesn't fit the signed type.
    return Digits::OfWhole(value < 0 ? 0 - bits : bits, value < 0);
}

// The number of digits that a format such as "X2" asks for; nothing for any other format.
std::optional<int> HexWidth(std::string_view format) {
    if (format.empty() || format.size() > 3 || (format[0] != 'x' && format[0] != 'X')) return std::nullopt;
    return format.size() == 1 ? 1 : Parse::Int(format.substr(1));
}

void AppendHex(std::string& out, std::uint64_t value, int width, bool capitals) {
    // 64 bits take at most 16 hexadecimal digits.
    char buffer[16];
    const std::string_view digits(buffer, std::to_chars(buffer, std::end(buffer), value, 16).ptr);
    out += Text::PadLeft(capitals ? Text::ToUpper(digits) : std::string(digits), width, '0');
}

void AppendReal(std::string& out, double value, bool isSingle, std::string_view format) {
    // Digits can only hold finite numbers, so these are written as words, whatever the format.
    if (!std::isfinite(value)) {
        out += std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity";
        return;
    }
    const bool roundTrip = format == "R" || format == "r";
    // Nine digits are enough to tell any two floats apart. For a double, 0 asks OfReal for the
    // shortest digits that read back the same.
    const int significant = isSingle ? (roundTrip ? 9 : FloatDigits) : (roundTrip ? 0 : DoubleDigits);
    Digits::OfReal(value, significant).AppendTo(out, format);
}

// Appends the argument that a placeholder asks for. `field` is the text between its braces.
bool AppendField(std::string& out, std::string_view field, std::initializer_list<FormatArgument> arguments) {
    // The field "0,8:F2" splits into index 0, width 8 and format "F2". A field without a colon
    // gets an empty format, and one without a comma gets width 0.
    const std::string_view head = field.substr(0, field.find(':'));
    const std::string_view format = field.substr(std::min(field.size(), head.size() + 1));
    const std::size_t comma = head.find(',');
    const int index = Parse::Int(head.substr(0, comma)).value_or(-1);
    const std::optional<int> width = comma == std::string_view::npos ? 0 : Parse::Int(head.substr(comma + 1));
    // Fails before anything is appended, so that the caller can leave the placeholder as it
    // stands.
    if (index < 0 || index >= std::ssize(arguments) || !width || *width < -WidestField || *width > WidestField) return false;

    const FormatArgument& value = arguments.begin()[index];
    // Without a width the argument goes straight into out and needs no string of its own. A
    // positive width puts blanks on the left, a negative one on the right.
    if (*width == 0) value.AppendTo(out, format);
    else out += *width > 0 ? Text::PadLeft(ToText(value, format), *width) : Text::PadRight(ToText(value, format), -*width);
    return true;
}

// Calculates in single precision on purpose: 999,999,999 must read 1B, not 1000M.
void AppendShort(std::string& out, std::int64_t count, CountStyle style) {
    static constexpr std::pair<float, const char*> Units[] = {{1e9f, "B"}, {1e6f, "M"}, {1e3f, "K"}, {1, ""}};
    float value = static_cast<float>(count);
    // The search ends at the unit 1 at the latest, so 999 gets no suffix, while 1500 becomes 1.5
    // and K.
    const auto* unit = Units;
    while (unit->first > 1 && std::abs(value) < unit->first) ++unit;
    value /= unit->first;

    const int decimals = std::clamp(style.decimals, 0, DoubleDigits);
    if (style.truncate) {
        // Cuts toward zero after three decimals, or after `decimals` if `pad` is set: 1,999,999
        // becomes 1.999M, where rounding would give 2M.
        const double scale = std::pow(10.0, style.pad ? decimals : 3);
        value = static_cast<float>(std::trunc(value * scale) / scale);
    }
    Digits::OfReal(value, FloatDigits).AppendFixed(out, 1, style.pad ? decimals : 0, decimals, false);
    out += unit->second;
}

}

void FormatArgument::AppendTo(std::string& out, std::string_view format) const {
    switch (kind) {
    case Kind::Text: out += text; return;
    case Kind::Other: return append(out, object, format);
    case Kind::Single:
    case Kind::Double: return AppendReal(out, real, kind == Kind::Single, format);
    case Kind::Signed:
    case Kind::Unsigned:
        if (format.empty()) {
            out += kind == Kind::Signed ? std::to_string(static_cast<std::int64_t>(whole)) : std::to_string(whole);
            return;
        }
        // Must come before Digits, which has no hexadecimal format. Negative numbers were widened
        // to 64 bits, so -1 gives sixteen F, whatever its type.
        if (const std::optional<int> width = HexWidth(format)) return AppendHex(out, whole, *width, format[0] == 'X');
        return (kind == Kind::Signed ? DigitsOf(static_cast<std::int64_t>(whole)) : Digits::OfWhole(whole, false)).AppendTo(out, format);
    }
}

void AppendFormatted(std::string& out, std::string_view pattern, std::initializer_list<FormatArgument> arguments) {
    bool isBroken = false;
    std::string_view rest = pattern;
    for (std::size_t at; (at = rest.find_first_of("{}")) != std::string_view::npos;) {
        out += rest.substr(0, at);
        const char brace = rest[at];
        rest.remove_prefix(at + 1);
        const std::size_t close = rest.find('}');
        // Checked before the placeholder, as in "{{0}}" the first two braces stand for one and the
        // 0 is plain text.
        if (rest.starts_with(brace)) {
            out += brace;
            rest.remove_prefix(1);
        } else if (brace == '{' && close != std::string_view::npos && AppendField(out, rest.substr(0, close), arguments)) {
            rest.remove_prefix(close + 1);
        } else {
            // Only the brace is written and the scan goes on right behind it. The rest of the
            // broken placeholder thus comes out as text, and later ones are still filled in.
            out += brace;
            isBroken = true;
        }
    }
    out += rest;
    // Logs once per call, however many placeholders are broken. The pattern is passed as an
    // argument, so its braces aren't read again, and this message can't cause another one.
    if (isBroken) Log::Error(Format("The format [{0}] does not fit its {1} value(s).", pattern, arguments.size()));
}

std::string ToText(FormatArgument value, std::string_view format) {
    std::string out;
    value.AppendTo(out, format);
    return out;
}

// Both ways keep their digits in fixed arrays and append directly to out, so nothing is allocated
// while its capacity lasts.
void AppendCount(std::string& out, std::int64_t count, CountStyle style) {
    if (style.form == CountForm::Short) AppendShort(out, count, style);
    else DigitsOf(count).AppendFixed(out, 1, 0, 0, style.form == CountForm::Separators);
}

std::string FormatCount(std::int64_t count, CountStyle style) {
    std::string out;
    AppendCount(out, count, style);
    return out;
}

}
