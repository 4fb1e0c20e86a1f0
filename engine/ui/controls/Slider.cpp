#include "engine/ui/controls/Slider.h"

#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/Image.h"

#include <algorithm>
#include <cmath>

namespace Com::Velquor {

COMPONENT(Slider)

void Slider::OnWake() {
    Base::OnWake();
    Set(value, false);
}

float Slider::NormalizedValue() const { return maxValue > minValue ? (value - minValue) / (maxValue - minValue) : 0; }
void Slider::SetNormalizedValue(float share) { SetValue(std::lerp(minValue, maxValue, share)); }

void Slider::SetRange(float min, float max) {
    minValue = min;
    maxValue = max;
    Set(value, false);
}

void Slider::OnPointerDown(const PointerEvent& event) {
    Base::OnPointerDown(event);
    OnDrag(event);
}

void Slider::OnDrag(const PointerEvent& event) {
    if (!CanBeUsed()) return;
    const SceneObject& track = handle ? *handle->Parent() : fill ? *fill->Parent() : OwnerSceneObject();
    const Vec2 way = event.LocalPosition(track) - track.LocalRect().min;
    SetNormalizedValue(way[vertical] / track.Size()[vertical]);
}

void Slider::Set(float to, bool notify) {
    if (std::isnan(to)) return;
    const float former = std::exchange(value, std::max(minValue, std::min(maxValue, wholeNumbers ? std::round(to) : to)));
    const auto moved = [&](Vec2 anchor) { return vertical ? Vec2{anchor.x, NormalizedValue()} : Vec2{NormalizedValue(), anchor.y}; };
    if (fill) fill->SetAnchorMax(moved(fill->AnchorMax()));
    if (handle) handle->SetAnchors(moved(handle->AnchorMin()), moved(handle->AnchorMax()));
    if (notify && value != former) onValueChanged(value);
}

}
