#pragma once
#include "engine/core/List.h"
#include "engine/core/Object.h"

namespace Com::Velquor {
class Label;
class SceneObject;
}

// The badges of the three teams in a team tournament. Each shows an animal.
namespace Com::Velquor::Corvane::TeamBadges {

// The teams' names in lower case. Templates list the teams' badges, and their rows in the standings, in the same order.
inline constexpr const char* Teams[] = {"red", "blue", "yellow"};

// Shows the badge of `team` and hides the others. Shows the text `key`, in which {0} is the team's name and {1} is `place`.
void Show(const std::string& team, const List<Ref<SceneObject>>& badges, const Ref<Label>& text, const char* key,
          const std::string& place = "");

}
