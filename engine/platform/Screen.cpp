/*
 * Keeps the picture's size and orientation in one shared object, `screen`, and converts points
 * between pixels and world units. Sizes come in through SetSize and turns through SetOrientation,
 * which itself calls SetSize. Both store the new value before they call listeners, so a listener
 * already reads the new state.
 */
#include "engine/platform/Screen.h"

#include "engine/core/FrameLoop.h"
#include "engine/scene/Scene.h"

namespace Com::Velquor {
namespace {

constexpr Vec2 LandscapeSize{1920, 1080};

class ScreenSystem final : public FrameSystem {
public:
    ScreenSystem() : FrameSystem(FramePhase::EndOfFrame, 1) {}

    // Goes back to landscape without calling any listener; the listeners stay registered.
    void Restore() override {
        size = LandscapeSize;
        orientation = Orientation::Landscape;
        Scene::Root().SetSize(LandscapeSize);
    }

    Vec2 size = LandscapeSize;
    Orientation orientation = Orientation::Landscape;
    Listeners<> sizeChanged;
    Listeners<Orientation> orientationChanged;
};

ScreenSystem screen;

}

Vec2 Screen::Size() { return screen.size; }
int Screen::Width() { return int(screen.size.x); }
int Screen::Height() { return int(screen.size.y); }

void Screen::SetSize(Vec2 pixels) {
    if (pixels.x < 1 || pixels.y < 1 || std::exchange(screen.size, pixels) == pixels) return;
    Scene::Touch();
    screen.sizeChanged();
}

Listeners<>& Screen::SizeChanged() { return screen.sizeChanged; }

Vec2 Screen::ReferenceSize() { return IsPortrait() ? Vec2{LandscapeSize.y, LandscapeSize.x} : LandscapeSize; }
float Screen::Scale() { return std::min(Size().x / ReferenceSize().x, Size().y / ReferenceSize().y); }

// At 960 x 540 the scale is 0.5, so the top right corner, (480, 270) pixels from the centre, lies
// at (960, 540) in canvas units before these become world units.
Vec2 Screen::ToWorld(Vec2 screenPoint) { return (screenPoint - Size() / 2) / (Scale() * CanvasUnitsPerWorldUnit); }
Vec2 Screen::FromWorld(Vec2 worldPoint) { return worldPoint * (Scale() * CanvasUnitsPerWorldUnit) + Size() / 2; }

bool Screen::IsPortrait() { return screen.orientation == Orientation::Portrait; }

void Screen::SetOrientation(Orientation orientation) {
    if (std::exchange(screen.orientation, orientation) == orientation) return;
    // ReferenceSize already follows the new orientation here. A square picture keeps its size, so
    // SetSize returns early, but the orientation listeners are still called.
    Scene::Root().SetSize(ReferenceSize());
    SetSize({Size().y, Size().x});
    screen.orientationChanged(orientation);
}

Listeners<Orientation>& Screen::OrientationChanged() { return screen.orientationChanged; }

}
