#pragma once
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Every machine has its meters, wheels and figures somewhere else. This moves a widget along the left and right edges of its parent, and
// shrinks it or gives it another than the first of its sizes if it must, to where it covers no reel and no button of the screen, and the
// least of all else.
void PlaceWhereItHidesLeast(SceneObject& widget, const List<Vec2>& sizes, const SceneObject& screen);
bool CoversReelOrButton(const SceneObject& widget, const SceneObject& screen);

}
