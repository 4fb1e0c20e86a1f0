#include "engine/net/Url.h"
#include <algorithm>
#include <cctype>
#include <charconv>

namespace Com::Velquor::Url {
namespace {

constexpr auto npos = std::string_view::npos;

std::string Lower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) c = char(std::tolower(static_cast<unsigned char>(c)));
    return lower;
}

bool IsPlain(unsigned char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || (c >= '(' && c <= '*') || c == '-' || c == '.' ||
           c == '_' || c == '~';
}

bool IsCredential(std::string_view key) {
    static constexpr std::string_view words[] = {"secret", "token", "jwt", "auth", "password", "sig", "key", "hash"};
    const std::string lower = Lower(key);
    return std::ranges::any_of(words, [&](std::string_view word) { return lower.find(word) != npos; });
}

// Cuts the text before the first separator off `rest`, and returns it.
std::string_view Take(std::string_view& rest, char separator) {
    const std::string_view taken = rest.substr(0, rest.find(separator));
    rest.remove_prefix(std::min(rest.size(), taken.size() + 1));
    return taken;
}

}

Parts Split(std::string_view url) {
    const std::size_t schemeEnd = url.find("://");
    if (schemeEnd == npos) return {};
    Parts parts{.scheme = Lower(url.substr(0, schemeEnd))};
    url.remove_prefix(schemeEnd + 3);
    url = url.substr(0, url.find('#'));

    std::string_view authority = url.substr(0, url.find_first_of("/?"));
    parts.target = url.substr(authority.size());
    if (!parts.target.starts_with('/')) parts.target.insert(parts.target.begin(), '/');
    authority.remove_prefix(authority.rfind('@') + 1);

    const std::size_t colon = authority.rfind(':');
    if (colon != npos && !authority.ends_with(']')) {
        parts.port = authority.substr(colon + 1);
        authority = authority.substr(0, colon);
    } else {
        parts.port = parts.scheme == "https" || parts.scheme == "wss" ? "443" : "80";
    }
    if (authority.starts_with('[') && authority.ends_with(']')) authority = authority.substr(1, authority.size() - 2);
    parts.host = Lower(authority);
    return parts;
}

std::string Escape(std::string_view text) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string escaped;
    escaped.reserve(text.size());
    for (const unsigned char c : text) {
        if (IsPlain(c)) escaped += char(c);
        else escaped += {'%', digits[c >> 4], digits[c & 15]};
    }
    return escaped;
}

std::string Unescape(std::string_view text) {
    std::string plain;
    plain.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char* at = text.data() + i;
        unsigned char byte = 0;
        if (*at == '%' && i + 2 < text.size() && std::from_chars(at + 1, at + 3, byte, 16).ptr == at + 3) {
            plain += char(byte);
            i += 2;
        } else {
            plain += *at == '+' ? ' ' : *at;
        }
    }
    return plain;
}

std::string EncodeForm(const FormFields& fields) {
    std::string text;
    for (const auto& [key, value] : fields) {
        if (!text.empty()) text += '&';
        text.append(Escape(key)).append("=").append(Escape(value));
    }
    return text;
}

FormFields DecodeForm(std::string_view text) {
    FormFields fields;
    while (!text.empty()) {
        std::string_view value = Take(text, '&');
        const std::string_view key = Take(value, '=');
        if (!key.empty()) fields.Set(Unescape(key), Unescape(value));
    }
    return fields;
}

std::string Mask(std::string_view url) {
    std::string masked(Take(url, '?'));
    if (const std::size_t scheme = masked.find("://"); scheme != npos) {
        const std::size_t start = scheme + 3, at = masked.rfind('@', masked.find('/', start));
        if (at != npos && at > start) masked.replace(start, at - start, Masked);
    }
    for (char separator = '?'; !url.empty(); separator = '&') {
        const std::string_view pair = Take(url, '&'), key = pair.substr(0, pair.find('='));
        masked += separator;
        if (key.size() < pair.size() && IsCredential(key)) masked.append(key).append("=").append(Masked);
        else masked += pair;
    }
    return masked;
}

}
