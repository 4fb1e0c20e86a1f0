#include "engine/ui/controls/ScrollView.h"

#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Graphic.h"

#include <algorithm>
#include <cmath>

namespace Com::Velquor {

COMPONENT(ScrollView)

namespace {

constexpr float SpeedLeftAfterASecond = 0.135f;
constexpr float RestSpeed = 8, TooFastToAim = 300;
constexpr float SpringRate = 16;
constexpr float WheelNotch = 160;

// How far the content follows a finger that has pulled `distance` beyond the end: less and less, and never a whole viewport.
float Stretched(float distance, float viewSize) {
    return viewSize > 0 ? std::copysign((1 - 1 / (std::abs(distance) * 0.55f / viewSize + 1)) * viewSize, distance) : 0;
}

}

SceneObject& ScrollView::Viewport() const { return viewport ? *viewport : OwnerSceneObject(); }
Vec2 ScrollView::ContentPosition() const { return content->AnchoredPosition(); }
void ScrollView::SetContentPosition(Vec2 position) { content->SetAnchoredPosition(position); }

ScrollView::Range ScrollView::RangeOf(int axis) const {
    const float viewSize = content->Parent()->Size()[axis], pivot = content->Pivot()[axis];
    const float size = content->Size()[axis] * content->Scale()[axis], slack = size - viewSize;
    // The content's position when its left or bottom edge lies on that of the viewport.
    const float lowEdges = size * pivot - viewSize * std::lerp(content->AnchorMin()[axis], content->AnchorMax()[axis], pivot);
    if (slack >= 0) return {lowEdges - slack, lowEdges};
    return {lowEdges - slack * pivot, lowEdges - slack * pivot};
}

Vec2 ScrollView::NormalizedPosition() const {
    Vec2 shares{0, 1};
    for (int axis : {0, 1})
        if (const Range range = RangeOf(axis); range.max > range.min)
            shares[axis] = (range.max - ContentPosition()[axis]) / (range.max - range.min);
    return shares;
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    for (int axis : {0, 1})
        if (Scrolls(axis)) SetNormalized(axis, position[axis]);
}

void ScrollView::SetNormalized(int axis, float share) {
    if (std::isnan(share)) return;
    const Range range = RangeOf(axis);
    Vec2 position = ContentPosition();
    position[axis] = std::lerp(range.max, range.min, std::clamp(share, 0.0f, 1.0f));
    velocity[axis] = wheelLeft[axis] = 0;
    SetContentPosition(position);
}

void ScrollView::StopMovement() { velocity = wheelLeft = {}; }

void ScrollView::OnWake() {
    if (const Ref<Graphic> graphic = OwnerSceneObject().Get<Graphic>()) graphic->SetRaycastTarget(true);
}

void ScrollView::OnDisable() {
    isDragging = false;
    StopMovement();
}

bool ScrollView::CatchesPress() {
    const bool wasFast = velocity.Length() > TooFastToAim;
    StopMovement();
    return wasFast;
}

bool ScrollView::TakesDrag(Vec2 direction) const { return Scrolls(std::abs(direction.x) > std::abs(direction.y) ? 0 : 1); }

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    StopMovement();
    isDragging = true;
    grabPoint = Camera::ScreenToLocalPoint(Viewport(), event.pressPosition);
    grabPosition = ContentPosition();
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (!isDragging) return;
    const Vec2 wanted = grabPosition + event.LocalPosition(Viewport()) - grabPoint;
    Vec2 position = ContentPosition();
    for (int axis : {0, 1}) {
        if (!Scrolls(axis)) continue;
        const Range range = RangeOf(axis);
        const float inside = std::clamp(wanted[axis], range.min, range.max);
        position[axis] = inside + (elastic ? Stretched(wanted[axis] - inside, Viewport().Size()[axis]) : 0);
    }
    SetContentPosition(position);
}

void ScrollView::OnEndDrag(const PointerEvent&) {
    if (isDragging && ContentPosition() != lastPosition) MeasureSpeed(); // a flick may be so quick that no frame has measured its speed yet
    isDragging = false;
    if (!inertia) velocity = {};
}

void ScrollView::MeasureSpeed() {
    const float seconds = float(Clock::RealDeltaTime());
    if (seconds > 0) velocity += ((ContentPosition() - lastPosition) / seconds - velocity) * std::min(1.0f, seconds * 15);
}

void ScrollView::OnWheel(const PointerEvent& event) {
    velocity = {};
    // A mouse has only one wheel, so the wheel also scrolls a view that can only move sideways.
    if (vertical) wheelLeft.y -= event.wheel.y * WheelNotch;
    if (horizontal) wheelLeft.x += ((vertical ? 0 : event.wheel.y) - event.wheel.x) * WheelNotch;
}

void ScrollView::Glide(float seconds) {
    const float pull = 1 - std::exp(-SpringRate * seconds);
    Vec2 position = ContentPosition();
    for (int axis : {0, 1}) {
        if (!Scrolls(axis)) continue;
        const Range range = RangeOf(axis);
        float &at = position[axis], &speed = velocity[axis], &wheel = wheelLeft[axis];
        if (wheel != 0) {
            const float step = std::abs(wheel) < 1 ? wheel : wheel * pull, wanted = at + step;
            at = std::clamp(wanted, range.min, range.max);
            wheel = at == wanted ? wheel - step : 0;
        }
        speed *= std::pow(SpeedLeftAfterASecond, seconds);
        if (std::abs(speed) < RestSpeed) speed = 0;
        at += speed * seconds;

        const float inside = std::clamp(at, range.min, range.max);
        if (at == inside) continue;
        speed = elastic ? speed * (1 - pull) : 0;
        at = elastic && std::abs(at - inside) > 0.5f ? std::lerp(at, inside, pull) : inside;
    }
    SetContentPosition(position);
}

void ScrollView::OnLateUpdate() {
    if (isDragging) MeasureSpeed();
    else Glide(float(Clock::RealDeltaTime()));

    const Vec2 slack = content->Size() - Viewport().Size();
    const bool hasChanged = ContentPosition() != lastPosition || slack != lastSlack;
    lastPosition = ContentPosition();
    lastSlack = slack;
    if (hasChanged) onValueChanged(NormalizedPosition());
}

}
