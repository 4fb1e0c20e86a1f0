#pragma once
#include "game/CasinoGameLoadEnum.h"

#include <optional>

namespace Com::Velquor::Corvane::CasinoGameLoadSourceExtensions {

// Not every source has one.
std::optional<std::string> GetAnalyticsName(CasinoGameLoadSource loadSource);
// The title of the lobby's current category in lower case; empty without one.
std::string GetCategoryLoadSourceName();

}
