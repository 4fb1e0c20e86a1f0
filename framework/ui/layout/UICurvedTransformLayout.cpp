/*
 * Arranges children in a row, bends the row onto a curve and can scroll it endlessly. The two
 * components share the children's horizontal positions: the scroller changes them, and the layout
 * derives each child's height and tilt from them every frame. A run begins with StartScrolling,
 * and StopScrollingAtIndex then names the child to stop at. Reset ends a run without calling the
 * callback.
 */
#include "framework/ui/layout/UICurvedTransformLayout.h"

#include "engine/core/Clock.h"
#include "engine/core/values/Random.h"
#include "engine/scene/SceneObject.h"

namespace Com::Velquor::Pelmont {

COMPONENT(UICurvedTransformLayout)
COMPONENT(UICurvedTransformScroller)

namespace {

void SetX(SceneObject& object, float x) { object.SetAnchoredPosition({x, object.AnchoredPosition().y}); }
float HalfWidth(const SceneObject& object) { return object.SizeDelta().x / 2; }

}

void UICurvedTransformLayout::SetChildrenHorizontalPosition() {
    // Starts at minus one gap, as there is one gap fewer than there are children. Three children
    // of 100 with a spacing of 10 make 320, so the centres land at -110, 0 and 110.
    float width = -itemSpacing;
    for (const SceneObject* child : OwnerSceneObject().Children()) width += child->SizeDelta().x + itemSpacing;
    float left = -width / 2;
    for (SceneObject* child : OwnerSceneObject().Children()) {
        SetX(*child, left + HalfWidth(*child));
        left += child->SizeDelta().x + itemSpacing;
    }
}

// Moves and turns the children along the curve. The curve is a sixth wider than the rectangle on each side, so that a child that leaves the
// rectangle still follows it.
void UICurvedTransformLayout::OnUpdate() {
    const Rect rect = OwnerSceneObject().LocalRect();
    if (rect.Width() <= 0) return;
    for (SceneObject* child : OwnerSceneObject().Children()) {
        const float x = child->LocalPosition().x;
        // In a rectangle 600 wide and centred on 0, x = -300 gives 100 / 800 = 0.125, x = 0 gives
        // 0.5 and x = 300 gives 0.875.
        const float place = (x - rect.min.x + rect.Width() / 6) / (rect.Width() * 4 / 3);
        child->SetLocalPosition({x, Lerp(rect.min.y, rect.max.y, curve.Evaluate(place))});
        // `CalculateRotation` already returns degrees, but its angles are too small to see. Converting them once more makes them 57 times
        // larger.
        child->SetRotation(CalculateRotation(place) / RadiansPerDegree);
    }
}

// Takes the tilt from the curve's rise over `rotationOffset`, without dividing by that offset.
// Where the curve has slope 1, an offset of 0.01 gives about 0.57 degrees, which OnUpdate enlarges
// to about 33.
float UICurvedTransformLayout::CalculateRotation(float place) const {
    return std::atan(curve.Evaluate(place + rotationOffset) - curve.Evaluate(place)) / RadiansPerDegree;
}

void UICurvedTransformScroller::StartScrolling() {
    shouldScrolling = true;
    // Forgets an earlier stop request, so that the new run goes on until another one is made.
    stopIndex = -1;
}

void UICurvedTransformScroller::StopScrollingAtIndex(int index, Delegate<void()> onComplete) {
    if (!shouldScrolling) return;
    // A later request replaces this one and its callback. An index that no child has never
    // matches, so the carousel keeps moving.
    stopIndex = index;
    onScrollerStopped = std::move(onComplete);
}

void UICurvedTransformScroller::Reset() {
    shouldScrolling = false;
    stopIndex = -1;
    OwnerSceneObject().Get<UICurvedTransformLayout>()->SetChildrenHorizontalPosition();
}

void UICurvedTransformScroller::OnUpdate() {
    const auto layout = OwnerSceneObject().Get<UICurvedTransformLayout>();
    const List<SceneObject*>& children = OwnerSceneObject().Children();
    if (!shouldScrolling || !layout) return;
    while (randomRotations.Count() < children.Count()) randomRotations.Add(Random::Shared().Range(rotationRangeMin, rotationRangeMax));
    for (int i = 0; i < children.Count(); ++i) Rock(i);

    // Moves in short steps, so that the wanted child is noticed at the centre however long a frame is.
    const float way = float(Clock::DeltaTime()) * scrollSpeed, longestStep = std::max(1.0f, stopDetectionRange / 2);
    // With a stop range of 50, a way of 100 becomes 4 steps of 25. At least one step is taken,
    // which also avoids a division by zero when the way is 0.
    const int steps = std::max(1, int(std::ceil(std::abs(way) / longestStep)));
    for (int step = 0; step < steps && shouldScrolling; ++step) {
        for (int i = 0; i < children.Count(); ++i) Scroll(i, way / float(steps), layout->Spacing());
        StopInTheCentre();
    }
}

void UICurvedTransformScroller::StopInTheCentre() {
    const List<SceneObject*>& children = OwnerSceneObject().Children();
    const float center = OwnerSceneObject().AnchoredPosition().x;
    // The range is the full width of the zone, so 50 means up to 25 on either side of the centre.
    if (!children.HasIndex(stopIndex) || std::abs(children[stopIndex]->AnchoredPosition().x - center) > stopDetectionRange / 2) return;
    SetX(*children[stopIndex], center);
    // Cleared before the callback runs, so that the callback can start the next run.
    shouldScrolling = false;
    onScrollerStopped();
}

void UICurvedTransformScroller::Scroll(int index, float way, float spacing) {
    const SceneObject& row = OwnerSceneObject();
    SceneObject& child = *row.Child(index);
    const SceneObject& next = *row.Child((index + 1) % row.ChildCount());
    const float x = child.AnchoredPosition().x + way;
    // A child wraps once its left edge has passed the row's right edge, and then goes to the left
    // of the next child, which leads the row. In a row 600 wide at 0, a child of 100 wraps beyond
    // x = 350. If the next one is as wide and at -200, it lands at -310 with a spacing of 10.
    const bool hasLeft = x - HalfWidth(child) > row.AnchoredPosition().x + row.Width() / 2;
    SetX(child, hasLeft ? next.AnchoredPosition().x - HalfWidth(next) - HalfWidth(child) - spacing : x);
}

void UICurvedTransformScroller::Rock(int index) {
    SceneObject& child = *OwnerSceneObject().Child(index);
    // Rises evenly from 0 to 1 and falls back, once every 2 / `rotationSpeed` seconds. The formula
    // below slows it at both ends: 0.25 becomes about 0.16 of the child's own angle.
    const float swing = float(1 - std::abs(std::fmod(Clock::Time() * rotationSpeed, 2) - 1));
    const Vec3 angles = child.LocalEulerAngles();
    child.SetLocalEulerAngles({randomRotations[index] * swing * swing * (3 - 2 * swing), angles.y, angles.z});
}

}
