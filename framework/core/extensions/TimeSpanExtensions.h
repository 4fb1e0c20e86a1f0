#pragma once
#include "engine/core/Enum.h"
#include "engine/core/values/TimeSpan.h"

namespace Com::Velquor::Pelmont {

// How the time that is left is written: Clock "01:02:03:04", Letters "01d 02h 03m 04s", Units "1d:02h:03m:04s", Rough "1 day", Short "1d"
// and Spaced "1 d".
ENUM(TimeForm, Clock, Letters, Units, Rough, Short, Spaced)
std::string FormatTime(TimeSpan left, TimeForm form);

namespace TimeSpanExtensions {

// The largest unit alone, rounded: "2 Days", or "2 d".
std::string ToFriendlyString(TimeSpan duration, bool abbreviate = false, bool includeSpace = true);
// Writes "01:02:03:04", with `addDaysToHours` "26:03:04", and with `useLetters` "01d 02h 03m 04s".
std::string ToFriendlyShortString(TimeSpan duration, bool addDaysToHours = false, bool useLetters = false);
std::string GetFriendlyStringLocKey(bool abbreviate, int count, std::string_view shortKey, std::string_view singleKey,
                                    std::string_view multiKey);

}

}
