#pragma once
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Pelmont {

// The device's clock, corrected to the backend's. The correction outlives a reload.
class ServerTime {
public:
    static DateTime Epoch();
    static DateTime UtcNow();
    static DateTime Now();
    static DateTime UtcToday();
    static DateTime Today();

    static TimeSpan ServerOffsetTimespan();
    static void SetServerOffsetTimespan(TimeSpan offset);
    // Corrects the clock by the time in a reply, in milliseconds since 1970. 0 means that the reply has none.
    static void RefreshServerOffset(std::int64_t serverTimeMs);
    static void ClearServerDrift();
};

}
