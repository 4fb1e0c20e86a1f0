#pragma once
#include "engine/animation/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/controls/Pointer.h"

namespace Com::Velquor {

class Image;
class Sprite;

// What every control shares: it sinks under a finger, springs back, and looks switched off while it is not interactable.
class Selectable : public Component, public IPressHandler, public ISelectHandler {
public:
    bool Interactable() const { return interactable; }
    void SetInteractable(bool isInteractable);
    // Whether the player can use the control now: it is interactable, enabled, active, and not inside a canvas group that is switched off.
    bool CanBeUsed() const;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnWake() override;
    void OnDisable() override;

    float pressScale = 0.95f;

private:
    void SetPressed(bool pressed);
    Ref<Image> Face() const;
    void RefreshLook();

    bool isPressed = false, looksOff = false;
    Tween press;
    Ptr<Sprite> shownStateSprite, restOverride;

    bool interactable = true;
    Ref<Image> face; // the image that shows the state; if empty, the one on this object
    Ptr<Sprite> pressedSprite;
    Ptr<Sprite> disabledSprite; // without one, the control fades to `disabledAlpha`
    float disabledAlpha = 0.55f;
    Color disabledOutline{0, 0, 0, 0}; // the outline of the labels while the control isn't interactable; a clear one changes nothing
    float pressDrop = 0;               // how far the children of `face` sink while the control is pressed

    OPTIONAL(face)
    FIELDS(Selectable, Component, interactable, face, pressedSprite, disabledSprite, disabledAlpha, disabledOutline, pressDrop, pressScale)
};

}
