#pragma once
#include "engine/core/values/DateTime.h"

// The backend's clock counts milliseconds since the Unix epoch; some records name a time as a text. A day ends at midnight UTC.
namespace Com::Velquor::Server::Dates {

constexpr std::int64_t MinuteMs = 60'000, HourMs = 60 * MinuteMs, DayMs = 24 * HourMs;

inline std::string ToText(std::int64_t time) { return DateTime::FromUnixMilliseconds(time).ToString("yyyy-MM-ddTHH:mm:ssZ"); }
inline std::int64_t FromText(const std::string& text) { return DateTime::Parse(text).ToUniversalTime().UnixMilliseconds(); }

}
