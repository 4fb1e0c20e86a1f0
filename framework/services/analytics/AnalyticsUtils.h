#pragma once
#include "framework/services/analytics/AnalyticsData.h"

namespace Com::Velquor::Pelmont::AnalyticsUtils {

constexpr const char* NotAvailable = "N/A";

// Leaves only what every service takes, texts and numbers: an absent value becomes "N/A", a flag or an enum its text. Adds "game_fps"
// where it is missing. The dictionary itself is changed.
AnalyticsData& FoolProofParams(AnalyticsData& eventParams);
// If `eventParams` is empty, returns a new dictionary.
Ptr<AnalyticsData> FoolProofParams(const Ptr<AnalyticsData>& eventParams);

std::int64_t FramesPerSecond();
// The names between a setting's '&' signs, without their blanks; none when there is no such setting.
List<std::string> NamesInSetting(std::string_view key);

}
