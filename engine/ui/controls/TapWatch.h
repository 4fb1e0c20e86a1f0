#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/Object.h"

namespace Com::Velquor {

class SceneObject;

// `Pointer` reports every press here, so that `Taps` can decide which of them count.
namespace TapWatch {

constexpr float FingertipRadius = 24; // canvas units

// Must be called for every press. Returns whether the control may react to it: a tap that comes too soon is ignored. `control` is null if
// the press hit none.
bool NotePress(const Ref<SceneObject>& control, Vec2 place);
// Reports that the finger was lifted. The time in which `Taps` ignores another tap at the same place begins now.
void NoteRelease();
// Reports that the press was a drag and no tap. The next tap then counts, however soon it follows.
void Forget();

}
}
