#pragma once
#include "engine/core/List.h"
#include "engine/core/Object.h"

namespace Com::Velquor {
class Label;
class SceneObject;
}

// The three teams of a team tournament, each with an animal as its badge.
namespace Com::Velquor::Corvane::TeamBadges {

// The names of the teams in lower case, in the order of their rows and badges.
inline constexpr const char* Teams[] = {"red", "blue", "yellow"};

// Shows only the badge of `team`. In the text `key`, {0} is the team's name and {1} is `place`.
void Show(const std::string& team, const List<Ref<SceneObject>>& badges, const Ref<Label>& text, const char* key,
          const std::string& place = "");

}
