#pragma once
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor {

// Calls its listeners when it is clicked, which means pressed and then released: `button->OnClick().Add({this, &View::OnBuy})`.
class Button : public Selectable {
public:
    Listeners<>& OnClick() { return onClick; }
    // Replaces all listeners by this one.
    void SetOnClick(Delegate<void()> listener);
    // Calls the listeners, whether or not a player could press it now.
    void Click() { onClick(); }

    void OnPointerClick(const PointerEvent& event) override;

private:
    Listeners<> onClick;

    FIELDS(Button, Selectable)
};

// A button that fires when it is pressed, not when it is released.
class MouseDownButton : public Selectable {
public:
    Listeners<>& OnMouseDown() { return onMouseDown; }

    void OnPointerDown(const PointerEvent& event) override;

private:
    Listeners<> onMouseDown;

    FIELDS(MouseDownButton, Selectable)
};

}
