#pragma once
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Pelmont {

class ILocalPlayerDataManager;

// Converts the backend's timestamps to dates and back. Milliseconds called `unixMs` count from 1970, and those called `calendarMs` from the
// year 1.
namespace DateTimeExtensions {

constexpr const char* AnalyticsDateFormat = "yyyy-MM-dd";

inline DateTime Epoch() { return DateTime::UnixEpoch(); }

// If the number is outside the range of dates, the next two functions log that and return the nearest date.
DateTime FromUnixTimeSecondsToUTC(std::int64_t unixSeconds);
DateTime FromUnixMsToUtcDate(std::int64_t unixMs);
// If the number is outside the range of dates, the next three functions throw.
DateTime FromUtcMsToDate(std::int64_t unixMs);
DateTime FromUtcMsToLocalDateTime(std::int64_t unixMs);
DateTime FromMsToDate(std::int64_t calendarMs);

inline DateTime UtcDateTimeToLocalDateTime(DateTime date) { return date.ToLocalTime(); }
// Both return milliseconds since the year 1, not since 1970. `UtcNowMs` goes by the server's clock.
std::int64_t FromUnixMsToUtcMs(std::int64_t unixMs);
std::int64_t UtcNowMs();

// Reads a date and converts it to UTC. If the text names no time zone, it is taken as the device's local time. Throws if it is no date.
DateTime UtcDateTimeStringToDate(std::string_view text);
DateTime SafeParse(std::string_view text, DateTime fallback);
// True if a text is stored under the key. If that text is no date, `result` becomes the smallest date.
bool LoadDateTime(const ILocalPlayerDataManager& storage, std::string_view key, DateTime& result);

// `StoreNow` notes under the key that something has just happened on this device, and `TimeSince` returns how long ago that was, by the
// server's clock. It is very long if it never happened or the stored time isn't readable.
void StoreNow(std::string_view key);
TimeSpan TimeSince(std::string_view key);

// ToUnixSecond and ToUnixSecondMs round; a half goes to the even neighbour.
std::int64_t ToUnixSecond(DateTime date);
std::int64_t ToUnixSecondMs(DateTime date);
inline std::int64_t MillisecondsDifference(DateTime date1, DateTime date2) { return (date1 - date2).WholeMilliseconds(); }
inline int DaysDifference(DateTime date1, DateTime date2) { return (date1 - date2).Days(); }

// How many seconds ago the app was started. Only the main thread may read the clock, so the result is 0 on any other.
float TimeSinceAppStart();
// Writes "Today", "This week" or the short date.
std::string ToRelativeOrShortString(DateTime date);
DateTime StartOfWeek(DateTime date, DayOfWeek firstDay);
DateTime LastDayOfMonth(DateTime date);

}

}
