#pragma once
#include "game/CasinoGameLoadEnum.h"

#include <optional>

namespace Com::Velquor::Corvane::CasinoGameLoadSourceExtensions {

// The source's name for analytics; empty if it has none.
std::optional<std::string> GetAnalyticsName(CasinoGameLoadSource loadSource);
// The title of the lobby's current category in lower case; empty without one.
std::string GetCategoryLoadSourceName();

}
