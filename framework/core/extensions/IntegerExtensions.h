#pragma once
#include <cstdint>
#include <string>

// Whole numbers as the player reads them, and simple random draws.
namespace Com::Velquor::Pelmont::IntegerExtensions {

// Writes 1,234,567, or 1.235M with `useTextShorts`. Such a short form has at most `padAmount` decimals: with `pad` exactly that many, and
// with `noRound` cut off instead of rounded.
std::string FormatWithCommas(std::int64_t value, bool useTextShorts = false, bool pad = false, int padAmount = 3, bool noRound = false);
// Writes "21st", with the suffix from the localized texts.
std::string FormatOrdinal(std::int64_t value, bool superscript = false);
std::string FormatCurrency(int value);
// Writes "1d:01h:01m:01s:001ms", without the days if there are none.
std::string FormatTimeFromMilliSeconds(std::int64_t milliseconds, bool includeMS = true);
std::string FormatTimeFromMilliSeconds(int milliseconds, bool includeMS = true);
std::string FormatTimeFromMilliSeconds(double milliseconds, bool includeMS = true);

template <class T> constexpr T Clamp(T value, std::type_identity_t<T> min, std::type_identity_t<T> max) {
    return value < min ? min : value > max ? max : value;
}

// Draws a number from `min` to `max`, both included.
int RandomRange(int min, int max);
// Draws true or false, roughly with these weights: true comes a little too often, with a chance of (won + 1) / (won + notWon + 1).
bool GetRandomChance(int won, int notWon);

}
