#pragma once
#include "game/Corvane.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

// Dresses what is themed below `top` as the machine on screen wants it, before it wakes and does so itself.
void WearLivery(const SceneObject& top);

}
