/*
 * Converts colours between text, JSON and four floats. TryParse turns a name into hex digits
 * first, so names and digits share one path; ReadJson uses it for texts and takes arrays as
 * numbers. ToText writes the form with "#" that TryParse reads back, rounded to 8 bits a channel.
 */
#include "engine/core/Color.h"

#include <charconv>
#include <cmath>
#include <strings.h>

namespace Com::Velquor {

std::optional<Color> Color::TryParse(std::string_view text) {
    static constexpr std::pair<std::string_view, std::string_view> names[] = {
        {"white", "FFFFFF"}, {"black", "000000"},  {"red", "FF0000"},    {"green", "008000"},   {"blue", "0000FF"},
        {"cyan", "00FFFF"},  {"yellow", "FFFF00"}, {"orange", "FFA500"}, {"magenta", "FF00FF"}, {"purple", "800080"},
        {"grey", "808080"},  {"gray", "808080"},   {"lime", "00FF00"},   {"silver", "C0C0C0"},  {"clear", "00000000"}};
    for (const auto& [name, digits] : names)
        if (name.size() == text.size() && strncasecmp(name.data(), text.data(), name.size()) == 0) text = digits;
    if (text.starts_with('#')) text.remove_prefix(1);
    else if (text.starts_with("0x") || text.starts_with("0X")) text.remove_prefix(2);
    if (text.size() != 3 && text.size() != 4 && text.size() != 6 && text.size() != 8) return {};

    // Three or four digits are one per channel, and 15 is then the full value: "#F80" gives 1,
    // 8/15 and 0, the same as "#FF8800". Without alpha digits, the opacity stays 1.
    const std::size_t width = text.size() < 6 ? 1 : 2;
    float channels[4] = {1, 1, 1, 1};
    for (std::size_t i = 0; i * width < text.size(); ++i) {
        const char* digits = text.data() + i * width;
        unsigned value = 0;
        // The end is compared too, because from_chars accepts "1G" as 1 and stops at the G.
        if (std::from_chars(digits, digits + width, value, 16).ptr != digits + width) return {};
        channels[i] = float(value) / (width == 1 ? 15 : 255);
    }
    return Color{channels[0], channels[1], channels[2], channels[3]};
}

std::string Color::ToText(bool withAlpha) const {
    std::string text = "#";
    for (const float channel : {r, g, b, a}) {
        // Limiting the channel first keeps the value within two hex digits; negative numbers and
        // NaN become 0. A channel of 0.5 gives 127.5, rounded to 128, or "80".
        const long value = channel > 0 ? std::lround(std::min(channel, 1.0f) * 255) : 0;
        text += "0123456789ABCDEF"[value >> 4];
        text += "0123456789ABCDEF"[value & 15];
    }
    return withAlpha ? text : text.substr(0, 7);
}

void Color::ReadJson(const JsonValue& json) {
    if (json.IsArray() && (json.Count() == 3 || json.Count() == 4)) {
        *this = {json[0].AsFloat(), json[1].AsFloat(), json[2].AsFloat(), json.Count() == 4 ? json[3].AsFloat() : 1};
        return;
    }
    const std::optional<Color> color = json.IsText() ? TryParse(json.AsText()) : std::nullopt;
    // The next line relies on Fail not returning, since an empty optional has no colour to copy.
    if (!color) json.Fail(json.ToText() + " is no colour");
    *this = *color;
}

}
