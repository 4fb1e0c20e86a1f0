#include "framework/ui/screens/UISafeArea.h"

#include "engine/scene/SceneObject.h"
#include "framework/core/config/Settings.h"

namespace Com::Velquor::Pelmont {

COMPONENT(UISafeArea)

void UISafeArea::OnEnable() {
    Screen::SizeChanged().Add({this, &UISafeArea::Apply});
    Apply();
}

void UISafeArea::OnDisable() { Screen::SizeChanged().Remove({this, &UISafeArea::Apply}); }

void UISafeArea::Apply() {
    SceneObject& panel = OwnerSceneObject();
    const Vec2 size = Screen::Size();
    Vec2 min = panel.AnchorMin(), max = panel.AnchorMax();
    if (orientation == Orientation::Portrait) {
        const bool isTall = size.y > 2 * size.x;
        min.y = isTall ? Settings::FloatOr("SafeAreaPortraitMin", 0.02f) : 0;
        max.y = isTall ? Settings::FloatOr("SafeAreaPortraitMax", 0.96f) : 1;
    } else {
        const bool isWide = size.x > 2 * size.y;
        min.x = isWide ? Settings::FloatOr("SafeAreaLandscapeMin", 0.05f) : 0;
        max.x = isWide ? Settings::FloatOr("SafeAreaLandscapeMax", 0.95f) : 1;
    }
    panel.SetAnchorMin(min);
    panel.SetAnchorMax(max);
}

}
