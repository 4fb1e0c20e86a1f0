#pragma once
#include "framework/services/analytics/AnalyticsData.h"

namespace Com::Velquor::Pelmont::AnalyticsUtils {

constexpr const char* NotAvailable = "N/A";

// Changes the dictionary so that every service takes it, with only texts and numbers: an absent value becomes "N/A", a flag or an enum its
// text. Adds "game_fps" where it is missing.
AnalyticsData& FoolProofParams(AnalyticsData& eventParams);
// Also takes null, and then returns a new dictionary.
Ptr<AnalyticsData> FoolProofParams(const Ptr<AnalyticsData>& eventParams);

std::int64_t FramesPerSecond();
// The names that the setting lists, separated by '&'. Empty if there is no such setting.
List<std::string> NamesInSetting(std::string_view key);

}
