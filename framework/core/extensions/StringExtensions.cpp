/*
 * Checks, shortens and converts texts. StringToTypeValue is the centre of the conversions: the
 * header's list and dictionary templates call it for each part, and StringToTwoDimensionList first
 * cuts its text up with SplitRows. Failures are handled in different ways: StringToTypeValue logs
 * and goes on with a default, FormattedStringToInt gives 0 without logging, and the colour
 * functions can throw, so callers must know which kind they use.
 */
#include "framework/core/extensions/StringExtensions.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Regex.h"
#include "engine/core/values/Saturate.h"
#include "engine/net/Url.h"
#include "framework/core/config/Settings.h"
#include <algorithm>
#include <stdexcept>

namespace Com::Velquor::Pelmont::StringExtensions {

namespace {

constexpr Color TransparentBlack{0, 0, 0, 0};

// Works on decoded characters instead of bytes, so a character of several bytes is kept or removed
// as a whole.
std::u32string Without(std::string_view text, std::string_view characters) {
    const std::u32string unwanted = Text::Decode(characters);
    std::u32string kept = Text::Decode(text);
    std::erase_if(kept, [&](char32_t c) { return unwanted.find(c) != std::u32string::npos; });
    return kept;
}

// The fallback is T(), so a caller can't tell a failed number from a real 0; only the log shows
// the difference.
template <class T> T OrLogged(std::optional<T> value, std::string_view text, const char* typeName) {
    if (!value) GameEngine::LogError("Attempting to convert [{0}] string value to as [{1}] failed.", text, typeName);
    return value.value_or(T());
}

}

std::string Escape(std::string_view text) { return Url::Escape(text); }
std::string UnEscape(std::string_view text) { return Text::Replace(Url::Unescape(text), "%20", "+"); }

// The pattern comes from the settings, so what counts as valid can change without a change here.
bool ValidEmail(std::string_view email) { return HasValue(email) && Regex(Settings::Text("EmailRegexPattern")).IsMatch(email); }
// The whole text must consist of digits, hyphens, brackets, plus signs and spaces, with at least
// one character.
bool ValidPhoneNumber(std::string_view phone) { return Regex(R"(^[\d-()+ ]+$)").IsMatch(phone); }

Color HexToColor(std::string_view hexString, float opacity) {
    if (hexString.empty()) {
        GameEngine::LogMissingArgument("hexString");
        return TransparentBlack;
    }
    // Lower case comes first so that "0X" is recognised too. "#" is removed before "0x", so a text
    // with both in that order is also read.
    std::string digits = Text::ToLower(hexString);
    if (digits.starts_with('#')) digits.erase(0, 1);
    if (digits.starts_with("0x")) digits.erase(0, 2);
    if (digits.size() != 6 && digits.size() != 8) {
        GameEngine::LogError("{0} is not a valid color string.", digits);
        return TransparentBlack;
    }
    // Six digits get their alpha from `opacity`: 0.5 appends "80". Eight digits already contain an
    // alpha, and `opacity` is then ignored.
    if (digits.size() == 6) digits += ToText(Saturate::RoundToInt(opacity * 255), "x2");

    // The length is checked again because a large opacity appends too much: 2 gives "1fe", which
    // makes nine digits and throws below.
    const std::optional<std::uint64_t> bytes = digits.size() == 8 ? Parse::Hex(digits) : std::nullopt;
    if (!bytes) throw std::invalid_argument(Format("[{0}] at opacity {1} is not a color.", hexString, opacity));
    // The digits are in the order red, green, blue, alpha, with red in the highest byte.
    // "ff000080" gives 1, 0, 0 and about 0.5.
    const auto channel = [&](int shift) { return static_cast<float>(*bytes >> shift & 0xFF) / 255; };
    return {channel(24), channel(16), channel(8), channel(0)};
}

Color StringToColor(std::string_view name) {
    static constexpr std::pair<std::string_view, Color> Colors[] = {
        {"red", {1, 0, 0, 1}},           {"green", {0, 1, 0, 1}},           {"blue", {0, 0, 1, 1}},    {"white", {1, 1, 1, 1}},
        {"black", {0, 0, 0, 1}},         {"yellow", {1, 0.92f, 0.016f, 1}}, {"magenta", {1, 0, 1, 1}}, {"gray", {0.5f, 0.5f, 0.5f, 1}},
        {"grey", {0.5f, 0.5f, 0.5f, 1}}, {"clear", TransparentBlack}};
    for (const auto& [known, color] : Colors) {
        if (Text::EqualsIgnoreCase(name, known)) return color;
    }
    throw std::invalid_argument(Format("[{0}] is not the name of a color.", name));
}

std::string RemoveLastChar(std::string_view text, int numberOfCharsToRemove) {
    // A negative number removes nothing.
    return Text::Left(text, Text::Length(text) - std::max(0, numberOfCharsToRemove));
}

std::string NormalizeLength(std::string_view text, int maxLength) { return Text::Left(text, maxLength); }

// The result is taken from the filtered text, so it lacks the ignored characters: "a_b1" and "ab2"
// give "ab". If one text is the beginning of the other, the comparison ends with the shorter one.
std::string GetPrefix(std::string_view first, std::string_view second, std::string_view ignoreChars) {
    const std::u32string a = Without(first, ignoreChars), b = Without(second, ignoreChars);
    return Text::Encode({a.begin(), std::ranges::mismatch(a, b).in1});
}

// Compares the prefix found so far with the next text, so it can only get shorter. A single text
// is returned unchanged, underscores included, because nothing is filtered without a second one.
std::string GetPrefix(const List<std::string>& texts) {
    std::string prefix = texts.First();
    for (int i = 1; i < texts.Count(); ++i) prefix = GetPrefix(prefix, texts[i]);
    return prefix;
}

std::string FirstCharToLowerCase(std::string_view text) { return Text::ToLower(Text::Left(text, 1)) + Text::Substring(text, 1); }

// The parser is chosen at compile time by T. A std::string is just copied and can't fail.
template <class T> T StringToTypeValue(std::string_view text) {
    if constexpr (std::is_same_v<T, bool>) return OrLogged(Parse::Bool(text), text, "System.Boolean");
    else if constexpr (std::is_same_v<T, int>) return OrLogged(Parse::Int(text), text, "System.Int32");
    else if constexpr (std::is_same_v<T, std::int64_t>) return OrLogged(Parse::Long(text), text, "System.Int64");
    else if constexpr (std::is_same_v<T, float>) return OrLogged(Parse::Float(text), text, "System.Single");
    else if constexpr (std::is_same_v<T, double>) return OrLogged(Parse::Double(text), text, "System.Double");
    else return T(text);
}

// The template's body is visible only in this file, so other files can link only to the types
// listed here. A new type needs its own line, and a branch above if it can't be built from text.
template bool StringToTypeValue(std::string_view);
template int StringToTypeValue(std::string_view);
template std::int64_t StringToTypeValue(std::string_view);
template float StringToTypeValue(std::string_view);
template double StringToTypeValue(std::string_view);
template std::string StringToTypeValue(std::string_view);

// All commas are dropped wherever they stand, so "1,5" reads as 15.
int FormattedStringToInt(std::string_view text) { return Parse::Int(Text::Replace(text, ",", "")).value_or(0); }
std::int64_t FormattedStringToLong(std::string_view text) { return Parse::Count(text); }

List<std::string> SplitRows(std::string_view text) {
    if (text.empty()) return {};
    // "[[1,2],[3]]" first becomes "[1,2],[3]", then "[1,2@3]", and is split at "@". Commas inside
    // a row survive because only "],[" is replaced. The rows themselves must not contain "@", or
    // they would be split there too.
    List<std::string> rows = Text::Split(Text::Replace(Text::Replace(Text::Replace(text, "[[", "["), "]]", "]"), "],[", "@"), '@');
    // The first and last rows still carry an outer bracket, here "[1,2" and "3]".
    for (std::string& row : rows) std::erase_if(row, [](char c) { return c == '[' || c == ']'; });
    return rows;
}

}
