#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/Object.h"

namespace Com::Velquor {

class SceneObject;

// What the pointer tells the rule in Taps.h.
namespace TapWatch {

constexpr float FingertipRadius = 24; // canvas units

// Notes a press on that control, or on none. True if it counts.
bool NotePress(const Ref<SceneObject>& control, Vec2 place);
// The finger has left what it pressed.
void Prolong();
// It has dragged something, which is no tap.
void Forget();

}
}
