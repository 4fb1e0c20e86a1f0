#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/controls/Pointer.h"

namespace Com::Velquor {

// A window onto larger content, moved by a finger or the wheel. It glides on after a fling and springs back from beyond its ends.
class ScrollView : public Component, public IDragHandler, public IWheelHandler {
public:
    Ref<SceneObject> Content() const { return content; }
    // `viewport`, or this object if the template gives none.
    SceneObject& Viewport() const;

    // The content's anchored position. Scrolling down makes y larger, and scrolling to the right makes x smaller.
    Vec2 ContentPosition() const;
    void SetContentPosition(Vec2 position);
    // The scroll position as a fraction: x is 0 at the left and 1 at the right, y is 1 at the top and 0 at the bottom. While the player
    // pulls the content past its end, it lies outside 0 to 1. Setting it stops the motion.
    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);
    float VerticalNormalizedPosition() const { return NormalizedPosition().y; }
    void SetVerticalNormalizedPosition(float y) { SetNormalized(1, y); }

    // Canvas units a second.
    Vec2 Velocity() const { return velocity; }
    bool IsDragging() const { return isDragging; }
    void StopMovement();
    // Called with the normalized position, at most once a frame, no matter what moved or resized the content.
    Listeners<Vec2>& OnValueChanged() { return onValueChanged; }

    bool CatchesPress() override;
    bool TakesDrag(Vec2 direction) const override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;

protected:
    // The lowest and highest position to which the content can be scrolled along one axis. They are equal if it is smaller than the
    // viewport.
    struct Range {
        float min, max;
    };

    void OnWake() override;
    void OnLateUpdate() override;
    void OnDisable() override;
    // Moves the content for one frame in which no finger holds it.
    virtual void Glide(float seconds);
    Range RangeOf(int axis) const;

    bool horizontal = true, vertical = true;

private:
    bool Scrolls(int axis) const { return axis == 0 ? horizontal : vertical; }
    void SetNormalized(int axis, float share);
    // Measures how fast the finger drags the content, smoothed over a few frames.
    void MeasureSpeed();

    Listeners<Vec2> onValueChanged;
    Vec2 velocity, wheelLeft, grabPoint, grabPosition, lastPosition, lastSlack;
    bool isDragging = false;

    bool inertia = true, elastic = true;
    Ref<SceneObject> viewport;
    Ref<SceneObject> content;

    OPTIONAL(viewport)
    FIELDS(ScrollView, Component, viewport, content, horizontal, vertical, inertia, elastic)
};

}
