#pragma once
#include "game/Corvane.h"

#include <cstdint>

// Reports to iOS how much the player has paid, as a number from 0 to 63. Does nothing on other platforms.
namespace Com::Velquor::Corvane::SkAdNetworkExtern {

constexpr int ConversionValue(std::int64_t value) { return value < 0 ? 0 : value > 63 ? 63 : int(value); }

void UpdateConversionValue(std::int64_t value);
void UpdateConversionValueWithCents(std::int64_t totalPaymentsInCents);

}
