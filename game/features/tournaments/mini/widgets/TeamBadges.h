#pragma once
#include "engine/core/List.h"
#include "engine/core/Object.h"

namespace Com::Velquor {
class Label;
class SceneObject;
}

// The three teams of a race, wherever one of them is shown by its animal and its name.
namespace Com::Velquor::Corvane::TeamBadges {

// The teams' names as the backend has them, in the order of their rows and badges.
inline constexpr const char* Teams[] = {"red", "blue", "yellow"};

// Shows only that team's badge. The text gets its name as the first value, and `place` as the second.
void Show(const std::string& team, const List<Ref<SceneObject>>& badges, const Ref<Label>& text, const char* key,
          const std::string& place = "");

}
