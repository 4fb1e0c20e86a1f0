#pragma once
#include "game/Corvane.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

// Lets other threads decode all pictures below `top`, while the machine is still loading.
void DecodeAhead(const SceneObject& top);
// Uploads all pictures below `top` to the device, and has all letters drawn, also for parts that are only shown later. Their first frame
// would take too long otherwise.
void PrepareToShow(const SceneObject& top);
// Prepares animations that a Camera draws into a texture, as several symbols show the same one. Their first frame would take too long
// otherwise.
void PrepareFilms();

}
