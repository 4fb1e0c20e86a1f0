/*
 * Calls the listeners of two kinds of button, one on the click and one already on the press, but
 * only while the control can be used.
 */
#include "engine/ui/controls/Button.h"

#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Image.h"

namespace Com::Velquor {

COMPONENT(Button)
COMPONENT(MouseDownButton)

void Button::SetOnClick(Delegate<void()> listener) {
    onClick.Clear();
    onClick.Add(std::move(listener));
}

void Button::OnPointerClick(const PointerEvent&) {
    if (CanBeUsed()) onClick();
}

void MouseDownButton::OnPointerDown(const PointerEvent& event) {
    Base::OnPointerDown(event);
    if (CanBeUsed()) onMouseDown();
}

}
