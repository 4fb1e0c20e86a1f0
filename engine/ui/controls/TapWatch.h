#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/Object.h"

namespace Com::Velquor {

class SceneObject;

// The pointer reports each press here, so that the rule in Taps.h can be applied.
namespace TapWatch {

constexpr float FingertipRadius = 24; // canvas units

// Reports a press on `control`, which may be empty. True if the press counts.
bool NotePress(const Ref<SceneObject>& control, Vec2 place);
// Reports that the finger was lifted: waiting times count from then on.
void Prolong();
// Reports that the press was a drag and no tap, so that nothing has to wait after it.
void Forget();

}
}
