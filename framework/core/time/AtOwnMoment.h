#pragma once
#include "engine/core/Routine.h"
#include "engine/core/values/Random.h"

namespace Com::Velquor::Pelmont {

// For a request that every player's clock calls for in the same second. Each game makes it at a moment of its own, a few seconds later, so
// that the backend is not asked by all of them at once.
inline void AtOwnMoment(Delegate<void()> request) {
    constexpr int LongestDelayMS = 10'000;
    CallAfter(Random::Shared().Range(0, LongestDelayMS) / 1000.0, std::move(request));
}

}
