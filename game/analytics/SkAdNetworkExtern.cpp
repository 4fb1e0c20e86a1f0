#include "game/analytics/SkAdNetworkExtern.h"

// Only iOS builds have this function. On other platforms its address is null.
extern "C" [[gnu::weak]] void SkAdNetwork_updateConversionValue(int value);

namespace Com::Velquor::Corvane::SkAdNetworkExtern {

void UpdateConversionValue(std::int64_t value) {
    if (SkAdNetwork_updateConversionValue) SkAdNetwork_updateConversionValue(ConversionValue(value));
}

void UpdateConversionValueWithCents(std::int64_t totalPaymentsInCents) { UpdateConversionValue(totalPaymentsInCents / 100); }

}
