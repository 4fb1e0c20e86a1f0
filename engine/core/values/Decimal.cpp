/*
 * Does decimal arithmetic on a 128-bit integer that counts units of 10^-12. Results pass through
 * `FromUnits`, which holds them within ±10^37. That leaves room for one multiplication by 10 or
 * one addition before the next clamp, and the loops in `Parse` and `Over` rely on it.
 * Floating-point numbers enter by way of their text, so that they count as written.
 */
#include "engine/core/values/Decimal.h"
#include "engine/core/JsonValue.h"
#include "engine/core/text/Digits.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Saturate.h"
#include <algorithm>
#include <stdexcept>

namespace Com::Velquor {

Decimal Decimal::FromUnits(Units units) {
    Decimal result;
    result.units = std::clamp(units, -Limit, Limit);
    return result;
}

Decimal Decimal::From(float value) { return Parse(ToText(value, "F12")).value_or(0); }
Decimal Decimal::From(double value) { return Parse(ToText(value, "F12")).value_or(0); }

std::optional<Decimal> Decimal::Parse(std::string_view text) {
    const std::optional<double> approximate = Velquor::Parse::Double(text);
    if (!approximate) return std::nullopt;
    // The loop below skips letters and would read "1e3" as 13.
    if (text.find_first_of("eE") != std::string_view::npos) return From(*approximate);

    Units units = 0;
    Units place = One;
    bool isFraction = false;
    for (char c : text) {
        if (c == '.') isFraction = true;
        if (c < '0' || c > '9') continue;
        // The place shrinks before use: in "1.15" the figures add 10^12, 10^11 and 5 × 10^10.
        // After twelve decimals it is 0, so later figures add nothing.
        if (isFraction) units += (place /= 10) * (c - '0');
        else units = std::min(Limit, units * 10 + One * (c - '0'));
    }
    return FromUnits(*approximate < 0 ? -units : units);
}

std::int64_t Decimal::ToLong() const {
    return static_cast<std::int64_t>(std::clamp<Units>(units / One, Saturate::Smallest, Saturate::Largest));
}
double Decimal::ToDouble() const { return static_cast<double>(static_cast<long double>(units) / One); }

std::string Decimal::ToString(std::string_view format) const {
    std::string figures;
    for (Units rest = units < 0 ? -units : units; rest > 0; rest /= 10) figures.insert(0, 1, static_cast<char>('0' + rest % 10));
    std::string out;
    // The figures minus twelve are those before the point: 1.15 has 13 figures, so one.
    Digits(figures, static_cast<int>(figures.size()) - Decimals, units < 0).AppendTo(out, format);
    return out;
}

void Decimal::ReadJson(const JsonValue& json) {
    const std::optional<Decimal> value = Parse(json.IsText() ? json.AsText() : json.ToText());
    if (!value) json.Fail("expected a decimal number");
    *this = *value;
}

JsonValue Decimal::ToJsonValue() const { return JsonValue::Parse(ToString()); }

Decimal Decimal::Round(int decimals) const {
    if (units < 0) return -(-*this).Round(decimals);
    Units step = One;
    for (int i = 0; i < std::min(decimals, Decimals); ++i) step /= 10;
    const Units steps = units / step;
    const Units twiceTheRest = units % step * 2;
    // 2.5 has an even 2 `steps` and stays at 2, while 3.5 goes up to 4.
    const bool goesUp = twiceTheRest > step || (twiceTheRest == step && steps % 2 == 1);
    return FromUnits((steps + goesUp) * step);
}

// Multiplies whole parts and fractions separately, since the product of the raw numbers would overflow.
Decimal Decimal::Times(Decimal other) const {
    Units product = 0;
    if (__builtin_mul_overflow(units, other.units / One, &product)) return FromUnits((units < 0) != (other.units < 0) ? -Limit : Limit);
    const Units fraction = other.units % One;
    // For 1.15 × 1.15, in units of `One`: 1.15 × 1, plus 1 × 0.15, plus 0.15 × 0.15, is 1.3225.
    // The inner `FromUnits` keeps the sum from overflowing.
    return FromUnits(FromUnits(product).units + units / One * fraction + units % One * fraction / One);
}

Decimal Decimal::Over(Decimal other) const {
    if (other.units == 0) throw std::domain_error("Division of a decimal number by zero.");
    Units quotient = units / other.units;
    Units rest = units % other.units;
    // Long division, one decimal per round: 1 / 3 starts with 0 and appends twelve threes. What
    // remains is cut off.
    for (int i = 0; i < Decimals; ++i) {
        quotient = FromUnits(quotient * 10 + rest * 10 / other.units).units;
        rest = rest * 10 % other.units;
    }
    return FromUnits(quotient);
}

}
