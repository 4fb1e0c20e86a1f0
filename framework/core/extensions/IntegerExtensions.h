#pragma once
#include <cstdint>
#include <string>

// Whole numbers as the player reads them, and simple random draws.
namespace Com::Velquor::Pelmont::IntegerExtensions {

// 1,234,567, or with `useTextShorts` 1.235M: `padAmount` decimals at most, exactly so many with `pad`, cut off with `noRound`.
std::string FormatWithCommas(std::int64_t value, bool useTextShorts = false, bool pad = false, int padAmount = 3, bool noRound = false);
// 21st, with the suffix of the localized texts.
std::string FormatOrdinal(std::int64_t value, bool superscript = false);
std::string FormatCurrency(int value);
// 1d:01h:01m:01s:001ms; without the days while there are none.
std::string FormatTimeFromMilliSeconds(std::int64_t milliseconds, bool includeMS = true);
std::string FormatTimeFromMilliSeconds(int milliseconds, bool includeMS = true);
std::string FormatTimeFromMilliSeconds(double milliseconds, bool includeMS = true);

template <class T> constexpr T Clamp(T value, std::type_identity_t<T> min, std::type_identity_t<T> max) {
    return value < min ? min : value > max ? max : value;
}

// Includes both ends.
int RandomRange(int min, int max);
// True in won + 1 of won + notWon + 1 cases.
bool GetRandomChance(int won, int notWon);

}
