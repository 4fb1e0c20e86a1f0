/*
 * Turns the place from which a game was opened into the short text that analytics reports. Most
 * sources map to a fixed word, while Category asks the lobby at the moment of the call, so its
 * result changes as the player moves.
 */
#include "game/analytics/CasinoGameLoadSourceExtensions.h"

#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "game/IWhereabouts.h"

#include <stdexcept>

namespace Com::Velquor::Corvane::CasinoGameLoadSourceExtensions {

std::optional<std::string> GetAnalyticsName(CasinoGameLoadSource loadSource) {
    using enum CasinoGameLoadSource;
    switch (loadSource) {
    case None:
    // These two have no name by design, so nothing is logged.
    case Popular: return std::nullopt;
    case HighRollerRoom: return "highRoller";
    case All: return "all";
    case Favorite: return "favorite";
    case Quest: return "quest";
    case Competitive: return "competitive";
    case Category: return GetCategoryLoadSourceName();
    case Journey: return "journey";
    }
    // Reached only by a number that matches no case, such as one cast from an int.
    GameEngine::LogError(std::out_of_range("The argument loadSource is out of range."));
    return std::nullopt;
}

std::string GetCategoryLoadSourceName() {
    const auto* where = GameEngine::FindService<IWhereabouts>();
    return where ? Text::ToLower(where->CurrentCategoryTitle()) : "";
}

}
