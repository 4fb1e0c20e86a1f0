#pragma once
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct WidgetPlace {
    void Give(SceneObject& widget) const;

    Vec2 size, centre;
    float scale = 1;
};

// Finds a place for a widget, a small view that a feature adds to a machine's screen: along the left or right edge of its parent, where it
// covers no reel and no button, and as little else as possible. If necessary, it shrinks the widget, or chooses one of the later `sizes`.
WidgetPlace PlaceThatHidesLeast(const SceneObject& widget, const List<Vec2>& sizes, const SceneObject& screen);
// Like PlaceThatHidesLeast, for a toast. It covers no text, but may cover parts with GivesWayToToasts, which hide meanwhile.
WidgetPlace PlaceForToast(const SceneObject& toast, const SceneObject& screen);
// For the handle with which the player pulls a drawer out of the screen's edge. Returns how far it must move up or down, so that it covers
// no reel and no button.
float WayOffButtons(const SceneObject& handle, const SceneObject& screen);
// Whether the widget now covers reels, because they have moved since it was placed. Slight movements, as when the reels shake, don't count.
bool LiesOnReels(const SceneObject& widget, const SceneObject& screen);

}
