/*
 * Adds one shared offset to each reading of the device's clock. The offset is zero until a backend
 * time or a caller sets it, and a new one affects all later readings at once, so the time read
 * here can jump forwards or backwards.
 */
#include "framework/core/time/ServerTime.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"

namespace Com::Velquor::Pelmont {

namespace {
TimeSpan serverOffset;
}

DateTime ServerTime::Epoch() { return DateTime::UnixEpoch(); }
DateTime ServerTime::UtcNow() { return DateTime::UtcNow() + serverOffset; }
DateTime ServerTime::Now() { return DateTime::Now() + serverOffset; }
DateTime ServerTime::UtcToday() { return UtcNow().Date(); }
DateTime ServerTime::Today() { return Now().Date(); }

TimeSpan ServerTime::ServerOffsetTimespan() { return serverOffset; }
void ServerTime::SetServerOffsetTimespan(TimeSpan offset) { serverOffset = offset; }
void ServerTime::ClearServerDrift() { serverOffset = {}; }

void ServerTime::RefreshServerOffset(std::int64_t serverTimeMs) {
    if (serverTimeMs == 0) return;
    // Without the setting, a reply also removes an offset that was set earlier.
    if (!Settings::FlagOr("AllowServerTimeOffset", false)) return ClearServerDrift();

    const DateTime serverTime = DateTime::FromUnixMilliseconds(serverTimeMs), deviceTime = DateTime::UtcNow();
    // If the backend says 12:00:05 when the device says 12:00:00, the offset is +5 s.
    serverOffset = serverTime - deviceTime;
    GameEngine::LogEntry("---- Setting Server Drift [Server Drift Timespan: {0}, Server DateTime: {1}, Client UTC Now: {2} ]", serverOffset,
                         serverTime, deviceTime);
}

}
