#pragma once
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct WidgetPlace {
    void Give(SceneObject& widget) const;

    Vec2 size, centre;
    float scale = 1;
};

// Every machine has its meters, wheels and figures somewhere else. This looks along the left and right edges of the widget's parent, and
// shrinks the widget or gives it another than the first of its sizes if it must, for where it covers no reel and no button of the screen,
// and the least of all else.
WidgetPlace PlaceThatHidesLeast(const SceneObject& widget, const List<Vec2>& sizes, const SceneObject& screen);
// The same for a toast. It takes no words away, but the place of what gives way to toasts.
WidgetPlace PlaceForToast(const SceneObject& toast, const SceneObject& screen);
// For a handle that is fixed to an edge: how far it must move up or down beside its parent to cover no reel and no button of the screen.
float WayOffButtons(const SceneObject& handle, const SceneObject& screen);
// Whether reels have come to the widget's place since it took that. Their shaking doesn't count.
bool LiesOnReels(const SceneObject& widget, const SceneObject& screen);

}
