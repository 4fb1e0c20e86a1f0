#pragma once
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct WidgetPlace {
    void Give(SceneObject& widget) const;

    Vec2 size, centre;
    float scale = 1;
};

// Looks along the left and right edges of the widget's parent for the place where it covers no reel and no button of the screen, and the
// least of all else. If it must, it shrinks the widget, or gives it another of the `sizes` than the first.
WidgetPlace PlaceThatHidesLeast(const SceneObject& widget, const List<Vec2>& sizes, const SceneObject& screen);
// The same for a toast, which covers no words, but may take the place of what gives way to toasts.
WidgetPlace PlaceForToast(const SceneObject& toast, const SceneObject& screen);
// For a handle that is fixed to an edge: how far it must move up or down beside its parent to cover no reel and no button of the screen.
float WayOffButtons(const SceneObject& handle, const SceneObject& screen);
// Whether reels have come to the widget's place since it took that. Their shaking doesn't count.
bool LiesOnReels(const SceneObject& widget, const SceneObject& screen);

}
