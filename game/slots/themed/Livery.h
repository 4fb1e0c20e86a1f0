#pragma once
#include "game/Corvane.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

// Gives all Themed parts below `top` the pictures and text styles of the machine on screen. They get them when they wake, too; this does it
// earlier.
void WearLivery(const SceneObject& top);

}
