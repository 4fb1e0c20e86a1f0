#pragma once
#include "engine/core/Geometry.h"

namespace Com::Velquor {

class SceneObject;

// A tap counts only for what the player has seen. What has just come, a whole window or one button, answers when it has been there for
// `SecondsToSee`. And whoever goes on tapping one place means what he began with: until he pauses for as long, nothing else answers there,
// be it new, moved there or uncovered. The same control answers every tap at once. Drags are free.
//
// This holds for the whole game, so no view needs a lock against a second tap. But the rule knows a control by its object: a button that is
// to cost something after it has done something harmless must be another object, or say so with `Renew`.
namespace Taps {

constexpr double SecondsToSee = 0.3;

// Whether a press there would count now.
bool Count(Vec2 screenPoint);

// From now on a tap on this control, or on one in it, means something else. So it has just come, and whoever has been tapping it doesn't
// mean that.
void Renew(const SceneObject& control);

}
}
