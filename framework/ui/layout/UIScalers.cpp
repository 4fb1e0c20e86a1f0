/*
 * Keeps an object's scale, size or visibility in step with its parent, the screen or other
 * objects. UIParentScaler and UIMatchVisibility compare with remembered values and act on a
 * change, while UIAspectRatioScaler works once and UIMatchTransform each time it is enabled.
 */
#include "framework/ui/layout/UIScalers.h"

#include "engine/platform/Screen.h"
#include "engine/ui/layout/Layout.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

COMPONENT(UIParentScaler)
COMPONENT(UIAspectRatioScaler)
COMPONENT(UIMatchTransform)
COMPONENT(UIMatchVisibility)

float UIParentScaler::CalculateScaleFactor() const {
    const float x = thisSize.x == 0 || matchMode == MatchMode::Height ? 1 : parentSize.x / thisSize.x;
    const float y = thisSize.y == 0 || matchMode == MatchMode::Width ? 1 : parentSize.y / thisSize.y;
    // An object of 100 x 50 in a parent of 200 x 200 has the ratios 2 and 4: Envelope takes 4, Fit
    // takes 2.
    return scaleMode == ScaleMode::Envelope ? std::max(x, y) : std::min(x, y);
}

void UIParentScaler::OnUpdate() {
    SceneObject& object = OwnerSceneObject();
    if (thisSize == object.Size() && parentSize == object.Parent()->Size()) return;
    thisSize = object.Size();
    parentSize = object.Parent()->Size();
    object.SetScale(CalculateScaleFactor());
}

void UIAspectRatioScaler::OnComponentReady() {
    // Converts the screen to canvas units: 2400 x 1080 pixels become 1920 x 864.
    const Vec2 own = OwnerSceneObject().Size(), covered = Screen::Size() * (1920 / Screen::Size().x);
    if (own.x > 0 && own.y > 0) OwnerSceneObject().SetScale(std::max(covered.x / own.x, covered.y / own.y));
}

void UIMatchTransform::OnEnable() {
    if (targetRect) Start(Match());
}

Routine UIMatchTransform::Match() {
    co_await NextFrame{};
    // Brings the layout up to date first, so that the size copied next is the current one.
    Layout::RebuildAll();
    OwnerSceneObject().SetSizeDelta(targetRect->SizeDelta());
}

// Listens to the time service, which calls back even while the object is hidden.
void UIMatchVisibility::OnComponentReady() { GameEngine::AddOnUpdateListener({this, &UIMatchVisibility::Match}); }

void UIMatchVisibility::Match() {
    const bool isVisible = OwnerSceneObject().IsActiveInHierarchy();
    // As the remembered value starts as false, an object that is hidden from the start leaves its
    // targets alone until it is first shown.
    if (std::exchange(lastVisibility, isVisible) == isVisible) return;
    for (const Ref<SceneObject>& target : targets)
        if (target) target->SetActive(isVisible);
}

}
