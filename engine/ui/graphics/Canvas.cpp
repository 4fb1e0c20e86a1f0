#include "engine/ui/graphics/Canvas.h"

#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/CanvasScaler.h"
#include "engine/ui/graphics/RectMask.h"

#include <algorithm>

namespace Com::Velquor {

COMPONENT(Canvas)
COMPONENT(CanvasGroup)
COMPONENT(CanvasScaler)
COMPONENT(RectMask)

float Canvas::ScaleFactor() const {
    const Ref<CanvasScaler> scaler = OwnerSceneObject().GetInParent<CanvasScaler>();
    return scaler ? scaler->ScaleFactor() : Screen::Scale();
}

bool CanvasGroup::AllowsInteraction(const SceneObject& object) {
    for (const SceneObject* level = &object; level; level = level->Parent().Get())
        if (const Ref<CanvasGroup> group = level->Get<CanvasGroup>(); group && group->IsEnabled() && !group->interactable) return false;
    return true;
}

void CanvasGroup::SetAlpha(float value) {
    value = value > 0 ? std::min(value, 1.f) : 0;
    if (std::exchange(alpha, value) != value) SetDirty();
}

void CanvasGroup::SetDrawnScale(float value) {
    if (std::exchange(drawnScale, value) != value) SetDirty();
}

void CanvasGroup::SetDrawnSinking(float value) {
    if (std::exchange(drawnSinking, value) != value) SetDirty();
}

Vec2 CanvasScaler::ReferenceResolution() const {
    return referenceResolution.x > 0 && referenceResolution.y > 0 ? referenceResolution : Screen::ReferenceSize();
}

void CanvasScaler::SetReferenceResolution(Vec2 value) {
    referenceResolution = value;
    Fit();
}

float CanvasScaler::ScaleFactor() const { return Screen::Scale() * UnitScale(); }

float CanvasScaler::UnitScale() const {
    return std::min(Screen::ReferenceSize().x / ReferenceResolution().x, Screen::ReferenceSize().y / ReferenceResolution().y);
}

void CanvasScaler::OnEnable() {
    Screen::OrientationChanged().Add({this, &CanvasScaler::Fit});
    Fit();
}

void CanvasScaler::OnDisable() { Screen::OrientationChanged().Remove({this, &CanvasScaler::Fit}); }

void CanvasScaler::Fit() {
    SceneObject& object = OwnerSceneObject();
    object.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    object.SetSize(Screen::ReferenceSize() / UnitScale());
    object.SetScale(UnitScale());
}

}
