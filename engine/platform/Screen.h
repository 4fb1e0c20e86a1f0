#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enum.h"
#include "engine/core/Geometry.h"

namespace Com::Velquor {

ENUM(Orientation, Landscape, Portrait)

// The picture that the player sees, without the bars around it. Points on the screen are measured in its pixels, from its bottom left
// corner, with y pointing up.
namespace Screen {

Vec2 Size();
int Width();
int Height();
void SetSize(Vec2 pixels);
Listeners<>& SizeChanged();

// The size of the scene in canvas units: 1920 x 1080, or in portrait 1080 x 1920.
Vec2 ReferenceSize();
// Pixels per canvas unit.
float Scale();

Vec2 ToWorld(Vec2 screenPoint);
Vec2 FromWorld(Vec2 worldPoint);

bool IsPortrait();
// Turns the picture at once. Listeners are called only if the orientation changes.
void SetOrientation(Orientation orientation);
Listeners<Orientation>& OrientationChanged();

}
}
