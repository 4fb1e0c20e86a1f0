/*
 * Compiles a pattern once with PCRE2 and runs it over texts. IsMatch and Split each create their
 * own match data, so a search changes nothing in the Regex. If compiling fails, code stays null,
 * and then IsMatch gives false and Split the whole text as one piece.
 */
#include "engine/core/text/Regex.h"
#include "engine/core/Log.h"
#include "engine/core/text/Text.h"
#include <memory>
// Must stand before the include, as pcre2.h needs it to choose the functions for 8-bit text.
#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

namespace Com::Velquor {

namespace {

// An empty view may hold a null pointer, so the library gets the address of an empty string
// instead.
PCRE2_SPTR Bytes(std::string_view text) { return reinterpret_cast<PCRE2_SPTR>(text.empty() ? "" : text.data()); }

// In a set such as [\d-()] the hyphen can only mean itself, but the library wants it escaped.
std::string EscapeHyphensAfterClasses(std::string_view pattern) {
    std::string out;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        out += pattern[i];
        // Takes a backslash and the character behind it as a pair, so that an escaped backslash
        // doesn't start another escape. Outside a set the added backslash changes nothing, as an
        // escaped hyphen is still a hyphen.
        if (pattern[i] != '\\' || ++i == pattern.size()) continue;
        out += pattern[i];
        if (Text::Contains("dDsSwW", pattern.substr(i, 1)) && pattern.substr(i + 1).starts_with('-')) out += '\\';
    }
    return out;
}

const pcre2_code* Compiled(const void* code) { return static_cast<const pcre2_code*>(code); }

auto RoomForMatch(const void* code) {
    return std::unique_ptr<pcre2_match_data, decltype(&pcre2_match_data_free)>(
        pcre2_match_data_create_from_pattern(Compiled(code), nullptr), pcre2_match_data_free);
}

}

Regex::Regex(std::string_view pattern) {
    const std::string escaped = EscapeHyphensAfterClasses(pattern);
    int error = 0;
    PCRE2_SIZE errorOffset = 0;
    // PCRE2_DOLLAR_ENDONLY lets $ match only at the very end, not before a final line break.
    code = pcre2_compile(Bytes(escaped), escaped.size(), PCRE2_UTF | PCRE2_DOLLAR_ENDONLY, &error, &errorOffset, nullptr);
    if (code) return;

    char message[256] = {};
    pcre2_get_error_message(error, reinterpret_cast<PCRE2_UCHAR*>(message), sizeof message);
    Log::Error(Format("Invalid regular expression [{0}]: {1}", pattern, message));
}

Regex::~Regex() { pcre2_code_free(static_cast<pcre2_code*>(code)); }

bool Regex::IsMatch(std::string_view text) const {
    // Errors are negative as well, so a text that isn't valid UTF-8 counts as no match.
    return code && pcre2_match(Compiled(code), Bytes(text), text.size(), 0, 0, RoomForMatch(code).get(), nullptr) >= 0;
}

List<std::string> Regex::Split(std::string_view text) const {
    if (!code) return {std::string(text)};
    const auto match = RoomForMatch(code);
    // Points into match, and each pcre2_match writes the start and end of its match there.
    const PCRE2_SIZE* bounds = pcre2_get_ovector_pointer(match.get());
    List<std::string> pieces;
    std::size_t start = 0;
    // An empty match would leave start where it is and the loop would never end, so PCRE2_NOTEMPTY
    // rules it out.
    for (; pcre2_match(Compiled(code), Bytes(text), text.size(), start, PCRE2_NOTEMPTY, match.get(), nullptr) >= 0; start = bounds[1])
        pieces.Add(std::string(text.substr(start, bounds[0] - start)));
    pieces.Add(std::string(text.substr(start)));
    return pieces;
}

}
