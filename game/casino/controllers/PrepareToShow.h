#pragma once
#include "game/Corvane.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

// Lets other threads decode the pictures of all below `top`, while the rest of its machine is still loading.
void DecodeAhead(const SceneObject& top);
// Puts the pictures of all below `top` on the device and has its letters drawn, also of what only a feature or a win shows: its first
// frame has no time for that.
void PrepareToShow(const SceneObject& top);
// The same for all that is filmed off screen.
void PrepareFilms();

}
