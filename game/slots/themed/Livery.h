#pragma once
#include "game/Corvane.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

// Gives all Themed parts below `top` the pictures and text styles of the machine on screen. Otherwise they get them only when they are
// first shown.
void WearLivery(const SceneObject& top);

}
