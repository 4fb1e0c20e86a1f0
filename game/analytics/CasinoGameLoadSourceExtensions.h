#pragma once
#include "game/CasinoGameLoadEnum.h"

#include <optional>

namespace Com::Velquor::Corvane::CasinoGameLoadSourceExtensions {

// Says for analytics from where the player has opened a game, such as "favorite". Empty if there is no name for that.
std::optional<std::string> GetAnalyticsName(CasinoGameLoadSource loadSource);
// The title of the lobby's current category in lower case; empty without one.
std::string GetCategoryLoadSourceName();

}
