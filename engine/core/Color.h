#pragma once
#include "engine/core/JsonValue.h"

#include <optional>

namespace Com::Velquor {

// Red, green, blue and opacity, each from 0 to 1; the colours aren't multiplied by the opacity. JSON has a text that `TryParse` reads, or
// the four numbers as [r, g, b, a].
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Color White() { return {}; }
    static constexpr Color Black() { return {0, 0, 0}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }
    // "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA", also with "0x" or nothing in place of "#", or a name such as "red".
    static std::optional<Color> TryParse(std::string_view text);
    // White when the text is no colour.
    static Color Parse(std::string_view text) { return TryParse(text).value_or(White()); }
    // Writes "#RRGGBB" or "#RRGGBBAA".
    std::string ToText(bool withAlpha = false) const;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    friend constexpr Color operator+(Color x, Color y) { return {x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a}; }
    friend constexpr Color operator-(Color x, Color y) { return {x.r - y.r, x.g - y.g, x.b - y.b, x.a - y.a}; }
    friend constexpr Color operator*(Color x, Color y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
    friend constexpr Color operator*(Color x, float factor) { return {x.r * factor, x.g * factor, x.b * factor, x.a * factor}; }
    friend bool operator==(Color, Color) = default;

    void ReadJson(const JsonValue& json);
    JsonValue ToJsonValue() const { return ToText(true); }
};

}
