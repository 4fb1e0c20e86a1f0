#pragma once
#include "game/Corvane.h"

#include <cstdint>

// What the player has paid, as the conversion value of iOS. On every other platform nothing is told.
namespace Com::Velquor::Corvane::SkAdNetworkExtern {

constexpr int ConversionValue(std::int64_t value) { return value < 0 ? 0 : value > 63 ? 63 : int(value); }

void UpdateConversionValue(std::int64_t value);
// The form for the player's total payments, which are held in cents.
void UpdateConversionValueWithCents(std::int64_t totalPaymentsInCents);

}
