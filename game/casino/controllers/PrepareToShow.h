#pragma once
#include "game/Corvane.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

// Lets other threads decode all pictures below `top`, while the machine is still loading.
void DecodeAhead(const SceneObject& top);
// Copies all pictures below `top` to the graphics device, and prepares the letters of its texts, also in parts that are still hidden.
// Otherwise, the first frame that shows them would take too long.
void PrepareToShow(const SceneObject& top);
// Like `PrepareToShow`, for all animations that a Camera draws into a texture, so that several symbols can show them.
void PrepareFilms();

}
