#pragma once
#include "game/Corvane.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

// Gives all `Themed` components below `top` the pictures and text styles of the machine on screen. Without this call, each takes them when
// it is first shown.
void WearLivery(const SceneObject& top);

}
