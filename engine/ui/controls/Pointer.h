#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/List.h"

namespace Com::Velquor {

class SceneObject;
struct KeyStroke;

// One step of a press, a drag or the wheel. Positions are screen points.
struct PointerEvent {
    Vec2 position;
    Vec2 delta; // since the last frame
    Vec2 pressPosition;
    Vec2 wheel;
    Ref<SceneObject> dragged;
    List<Ref<SceneObject>> hovered; // the topmost object under the pointer, except `dragged`, which covers it; then its ancestors

    // The pointer's place, measured from the pivot of `object` in its canvas units.
    Vec2 LocalPosition(const SceneObject& object) const;
};

// An event goes to the topmost graphic under the pointer: to all enabled handlers of its kind on that object or, if it has none, on the
// nearest ancestor that has any. Graphics that it covers get nothing. If the object has appeared too recently for the player to have seen
// it, nobody gets the event (Taps.h).

class IPressHandler {
public:
    virtual ~IPressHandler() = default;
    virtual void OnPointerDown(const PointerEvent&) {}
    // Called after every OnPointerDown: on release anywhere, or when a drag of another object takes the press over.
    virtual void OnPointerUp(const PointerEvent&) {}
    // Called after OnPointerUp, if the release was on the same object, or a finger has only rolled off it.
    virtual void OnPointerClick(const PointerEvent&) {}
};

class IDragHandler {
public:
    virtual ~IDragHandler() = default;
    // Whether the object takes drags in this direction. If not, the nearest ancestor that does gets the drag. For instance, a list that
    // scrolls up and down leaves sideways drags to the page that contains it. If no ancestor does either, this object still gets the drag
    // once it is too long to be a tap.
    virtual bool TakesDrag(Vec2 /*direction*/) const { return true; }
    // Called at every press on the object or a descendant. Return true if the press has only stopped a moving list, so that no other
    // control gets it.
    virtual bool CatchesPress() { return false; }
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnEndDrag(const PointerEvent&) {}
};

class IDropHandler {
public:
    virtual ~IDropHandler() = default;
    // Called when a dragged object is dropped on this one, before the dragged object's OnEndDrag.
    virtual void OnDrop(const PointerEvent&) = 0;
};

class IWheelHandler {
public:
    virtual ~IWheelHandler() = default;
    virtual void OnWheel(const PointerEvent&) = 0;
};

// A control that can be selected, and then gets what the player types. A press selects the control under the pointer. If there is none,
// nothing is selected.
class ISelectHandler {
public:
    virtual ~ISelectHandler() = default;
    virtual void OnSelect() {}
    virtual void OnDeselect() {}
    virtual void OnKey(const KeyStroke&) {}
};

// Hands the frame's input to the objects under the pointer, before any update of that frame.
namespace Pointer {

// The topmost object at a screen point that takes pointer events.
Ref<SceneObject> ObjectAt(Vec2 screenPoint);
// The object that gets the press if the player presses at this screen point. Under a finger, that may be a small button beside the point.
Ref<SceneObject> ControlAt(Vec2 screenPoint);
// The object that would get a press on `object`: itself, an ancestor or none.
Ref<SceneObject> PressHandlerOf(Ref<SceneObject> object);

Ref<SceneObject> Selected();
void SetSelected(Ref<SceneObject> object);

// How many pixels a press moves before it is a drag. It grows with the resolution, as a fingertip rolls equally far on each screen.
float DragThreshold();

}
}
