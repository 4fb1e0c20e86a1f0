#pragma once
#include <compare>
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Com::Velquor {

class JsonValue;

// An exact decimal number with twelve decimals, for multipliers and prices: 100 × 1.15 is 115, not 114.99. A result that is too large gives
// the largest number.
class Decimal {
public:
    constexpr Decimal() = default;
    template <std::integral Whole> constexpr Decimal(Whole whole) : units(static_cast<Units>(whole) * One) {}

    // Takes the number as it is written: 1.15f gives exactly 1.15.
    static Decimal From(float value);
    static Decimal From(double value);
    static std::optional<Decimal> Parse(std::string_view text);

    // The whole part: the fraction is cut off.
    std::int64_t ToLong() const;
    double ToDouble() const;
    // Writes the number without trailing zeros, or in one of the formats that Format.h lists.
    std::string ToString(std::string_view format = {}) const;

    // Reads a number, or a text with a number.
    void ReadJson(const JsonValue& json);
    JsonValue ToJsonValue() const;

    // A half is rounded to the even neighbour.
    Decimal Round(int decimals = 0) const;

    Decimal operator-() const { return FromUnits(-units); }
    friend Decimal operator+(Decimal a, Decimal b) { return FromUnits(a.units + b.units); }
    friend Decimal operator-(Decimal a, Decimal b) { return FromUnits(a.units - b.units); }
    friend Decimal operator*(Decimal a, Decimal b) { return a.Times(b); }
    // Throws on a division by zero.
    friend Decimal operator/(Decimal a, Decimal b) { return a.Over(b); }
    Decimal& operator+=(Decimal other) { return *this = *this + other; }
    Decimal& operator-=(Decimal other) { return *this = *this - other; }
    Decimal& operator*=(Decimal other) { return *this = *this * other; }
    friend auto operator<=>(const Decimal&, const Decimal&) = default;

private:
    __extension__ using Units = __int128;
    static constexpr int Decimals = 12;
    static constexpr Units One = 1'000'000'000'000;
    static constexpr Units Limit = One * One * One * 10;

    static Decimal FromUnits(Units units);
    Decimal Times(Decimal other) const;
    Decimal Over(Decimal other) const;

    Units units = 0;
};

}
