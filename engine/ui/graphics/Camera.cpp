#include "engine/ui/graphics/Camera.h"

#include "engine/platform/Screen.h"
#include "engine/render/DrawList.h"
#include "engine/render/Renderer.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace Com::Velquor {
namespace {

std::map<std::string, Ref<RenderTexture>, std::less<>>& Targets() {
    static std::map<std::string, Ref<RenderTexture>, std::less<>> targets;
    return targets;
}

}

COMPONENT(Camera)

Ptr<RenderTexture> RenderTexture::Load(std::string_view name) {
    Ref<RenderTexture>& known = Targets()[std::string(name)];
    if (known) return PtrTo(known.Get());
    const Ptr<RenderTexture> made = Create<RenderTexture>(std::string(name));
    known = made.Get();
    return made;
}

void RenderTexture::FitTo(const SceneObject& stage) {
    const Vec2 wanted = stage.Size() * Screen::Scale();
    Resize(int(std::min<float>(std::ceil(wanted.x), MaxSide)), int(std::min<float>(std::ceil(wanted.y), MaxSide)));
}

void Camera::Prepare() {
    if (!target) return;
    target->FitTo(OwnerSceneObject());
    // Draws a dot into the texture in advance, as the first drawing in a new texture takes the device long.
    DrawList dot;
    dot.Begin(1, 1, {});
    dot.BeginGraphic({}, nullptr, Color::White(), false);
    dot.AddRect(nullptr, DrawList::WholeTexture, DrawList::WholeTexture);
    dot.End();
    if (Renderer* renderer = Renderer::Current()) renderer->Draw(dot, target.Get());
}

void Camera::SetTargetTexture(Ptr<RenderTexture> value) {
    if (target && target->camera.Get() == this) target->camera = nullptr;
    target = std::move(value);
    OnEnable();
}

void Camera::OnEnable() {
    if (target) target->camera = this;
    SetDirty();
}

Vec2 Camera::ScreenToLocalPoint(const SceneObject& object, Vec2 screenPoint) { return object.WorldToLocal(Screen::ToWorld(screenPoint)); }

Vec2 Camera::ScreenCenterOf(const SceneObject& object) { return Screen::FromWorld(object.LocalToWorld(object.LocalRect().Center())); }

bool Camera::ContainsScreenPoint(const SceneObject& object, Vec2 screenPoint) {
    return object.LocalToCanvas().Determinant() != 0 && !object.LocalRect().IsEmpty() &&
           object.LocalRect().Contains(ScreenToLocalPoint(object, screenPoint));
}

bool Camera::IsAnyCornerVisible(const SceneObject& object) {
    const Vec2 half = Screen::ReferenceSize() / (2 * CanvasUnitsPerWorldUnit);
    return std::ranges::any_of(object.WorldCorners(), [&](Vec2 corner) { return Rect{-half, half}.Contains(corner); });
}

}
