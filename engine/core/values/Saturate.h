#pragma once
#include <cmath>
#include <cstdint>
#include <limits>
#include <type_traits>

// Arithmetic on numbers from outside the program: a result that is too large or small becomes the nearest one that fits, instead of
// overflowing.
namespace Com::Velquor::Saturate {

constexpr std::int64_t Largest = std::numeric_limits<std::int64_t>::max();
constexpr std::int64_t Smallest = std::numeric_limits<std::int64_t>::min();

constexpr std::int64_t Add(std::int64_t a, std::int64_t b) {
    std::int64_t sum = 0;
    return !__builtin_add_overflow(a, b, &sum) ? sum : b < 0 ? Smallest : Largest;
}

constexpr std::int64_t Subtract(std::int64_t a, std::int64_t b) {
    std::int64_t difference = 0;
    return !__builtin_sub_overflow(a, b, &difference) ? difference : b < 0 ? Largest : Smallest;
}

constexpr std::int64_t Multiply(std::int64_t a, std::int64_t b) {
    std::int64_t product = 0;
    return !__builtin_mul_overflow(a, b, &product) ? product : (a < 0) != (b < 0) ? Smallest : Largest;
}

// Converts any signed number to a signed whole one. Fractions are cut off, and NaN gives 0.
template <class To, class From> constexpr To Cast(From value) {
    static_assert(std::is_signed_v<To> && std::is_signed_v<From>);
    using Limits = std::numeric_limits<To>;
    if constexpr (std::is_floating_point_v<From>) {
        if (value != value) return 0;
        if (value >= static_cast<From>(Limits::max())) return Limits::max();
    } else if (value > Limits::max()) {
        return Limits::max();
    }
    return value < Limits::min() ? Limits::min() : static_cast<To>(value);
}

template <class From> constexpr int ToInt(From value) { return Cast<int>(value); }
template <class From> constexpr std::int64_t ToLong(From value) { return Cast<std::int64_t>(value); }

// Rounds to the nearest whole number; a half goes to the even neighbour.
inline int RoundToInt(double value) { return ToInt(std::nearbyint(value)); }
inline std::int64_t RoundToLong(double value) { return ToLong(std::nearbyint(value)); }

}
