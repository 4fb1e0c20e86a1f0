#include "engine/core/text/Regex.h"
#include "engine/core/Log.h"
#include "engine/core/text/Text.h"
#include <memory>
#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

namespace Com::Velquor {

namespace {

PCRE2_SPTR Bytes(std::string_view text) { return reinterpret_cast<PCRE2_SPTR>(text.empty() ? "" : text.data()); }

// In a set such as [\d-()] the hyphen can only mean itself, but the library wants it escaped.
std::string EscapeHyphensAfterClasses(std::string_view pattern) {
    std::string out;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        out += pattern[i];
        if (pattern[i] != '\\' || ++i == pattern.size()) continue;
        out += pattern[i];
        if (Text::Contains("dDsSwW", pattern.substr(i, 1)) && pattern.substr(i + 1).starts_with('-')) out += '\\';
    }
    return out;
}

}

Regex::Regex(std::string_view pattern, Case letterCase) {
    const std::string escaped = EscapeHyphensAfterClasses(pattern);
    const std::uint32_t options = PCRE2_UTF | PCRE2_DOLLAR_ENDONLY | (letterCase == Case::Ignore ? PCRE2_CASELESS : 0);
    int error = 0;
    PCRE2_SIZE errorOffset = 0;
    code = pcre2_compile(Bytes(escaped), escaped.size(), options, &error, &errorOffset, nullptr);
    if (code) return;

    char message[256] = {};
    pcre2_get_error_message(error, reinterpret_cast<PCRE2_UCHAR*>(message), sizeof message);
    Log::Error(Format("Invalid regular expression [{0}]: {1}", pattern, message));
}

Regex::~Regex() { pcre2_code_free(static_cast<pcre2_code*>(code)); }

bool Regex::IsMatch(std::string_view text) const { return !Match(text).IsEmpty(); }

List<std::string> Regex::Match(std::string_view text) const {
    if (!code) return {};
    const auto* compiled = static_cast<const pcre2_code*>(code);
    const std::unique_ptr<pcre2_match_data, decltype(&pcre2_match_data_free)> match(pcre2_match_data_create_from_pattern(compiled, nullptr),
                                                                                    pcre2_match_data_free);
    if (pcre2_match(compiled, Bytes(text), text.size(), 0, 0, match.get(), nullptr) < 0) return {};

    List<std::string> groups;
    const PCRE2_SIZE* bounds = pcre2_get_ovector_pointer(match.get());
    for (std::uint32_t left = pcre2_get_ovector_count(match.get()); left > 0; --left, bounds += 2) {
        groups.Add(bounds[0] == PCRE2_UNSET ? "" : std::string(text.substr(bounds[0], bounds[1] - bounds[0])));
    }
    return groups;
}

List<std::string> Regex::Split(std::string_view text) const {
    if (!code) return {std::string(text)};
    const auto* compiled = static_cast<const pcre2_code*>(code);
    const std::unique_ptr<pcre2_match_data, decltype(&pcre2_match_data_free)> match(pcre2_match_data_create_from_pattern(compiled, nullptr),
                                                                                    pcre2_match_data_free);
    const PCRE2_SIZE* bounds = pcre2_get_ovector_pointer(match.get());
    List<std::string> pieces;
    std::size_t start = 0;
    for (; pcre2_match(compiled, Bytes(text), text.size(), start, PCRE2_NOTEMPTY, match.get(), nullptr) >= 0; start = bounds[1])
        pieces.Add(std::string(text.substr(start, bounds[0] - start)));
    pieces.Add(std::string(text.substr(start)));
    return pieces;
}

std::string Regex::Replace(std::string_view text, std::string_view replacement) const {
    if (!code) return std::string(text);
    constexpr std::uint32_t Options = PCRE2_SUBSTITUTE_GLOBAL | PCRE2_SUBSTITUTE_OVERFLOW_LENGTH | PCRE2_SUBSTITUTE_UNSET_EMPTY;
    std::string out(text.size() + 1, '\0');
    // A first attempt that runs out of room tells how much the second needs.
    for (int attempt = 0; attempt < 2; ++attempt) {
        PCRE2_SIZE size = out.size();
        const int result = pcre2_substitute(static_cast<const pcre2_code*>(code), Bytes(text), text.size(), 0, Options, nullptr, nullptr,
                                            Bytes(replacement), replacement.size(), reinterpret_cast<PCRE2_UCHAR*>(out.data()), &size);
        if (result < 0 && result != PCRE2_ERROR_NOMEMORY) break;
        out.resize(size);
        if (result >= 0) return out;
    }
    return std::string(text);
}

}
