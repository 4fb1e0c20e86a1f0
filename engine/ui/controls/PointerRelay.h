#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor {

// Tells listeners of presses on its object, even while a button on the same object is not interactable.
class PointerRelay : public Component, public IPressHandler {
public:
    Listeners<const PointerEvent&> Down, Up, Clicked;

    void OnPointerDown(const PointerEvent& event) override { Down(event); }
    void OnPointerUp(const PointerEvent& event) override { Up(event); }
    void OnPointerClick(const PointerEvent& event) override { Clicked(event); }

    FIELDS(PointerRelay, Component)
};

// Calls `tell` if the control is pressed while it is not interactable, so that the player learns why.
void TellWhyOff(const Ref<Selectable>& control, Delegate<void()> tell);

// Tells listeners of swipes that start on its object or a descendant.
class DragRelay : public Component, public IDragHandler {
public:
    Listeners<const PointerEvent&> Began, Moved, Ended;

    // Returns false, as a short drag may be a tap that slipped, and then belongs to a button inside this object. A longer drag still comes
    // here, unless another object takes it.
    bool TakesDrag(Vec2 /*direction*/) const override { return false; }
    void OnBeginDrag(const PointerEvent& event) override { Began(event); }
    void OnDrag(const PointerEvent& event) override { Moved(event); }
    void OnEndDrag(const PointerEvent& event) override { Ended(event); }

    FIELDS(DragRelay, Component)
};

}
