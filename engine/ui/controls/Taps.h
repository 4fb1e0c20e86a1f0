#pragma once
#include "engine/core/Geometry.h"

namespace Com::Velquor {

// A tap counts only for what the player has seen. What has just come, a whole window or one button, answers when it has been there for
// `SecondsToSee`. And whoever goes on tapping one place means what he began with: until he pauses for as long, nothing else answers there,
// be it new, moved there or uncovered. The same control answers every tap at once. Drags are free.
//
// This holds for the whole game, so no view needs a lock against a second tap. But the rule knows a control by its object: a button that is
// to cost something after it has done something harmless must be another object.
namespace Taps {

constexpr double SecondsToSee = 0.3;

// Whether a press there would count now.
bool Count(Vec2 screenPoint);

}
}
