#pragma once
#include "engine/core/Color.h"
#include "engine/scene/Component.h"
#include "engine/ui/controls/Pointer.h"

namespace Com::Velquor {

class Image;
class Sprite;

// What every control shares: it sinks under a finger, springs back, and looks switched off while it is not interactable.
// The press multiplies the object's scale after clips and tweens have run, so a pulsing button presses like any other.
class Selectable : public Component, public IPressHandler, public ISelectHandler {
public:
    bool Interactable() const { return interactable; }
    void SetInteractable(bool isInteractable);
    // Interactable, enabled, active, and not inside a canvas group that is switched off.
    bool CanBeUsed() const;
    bool IsPressed() const { return isPressed; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnWake() override;
    void OnDisable() override;

    float pressScale = 0.95f;

private:
    friend class PressMotion;
    // False once the motion has come to rest.
    bool StepPress(float seconds);
    void ApplyScale(float factor);
    void Drop(bool isDown);
    void SetPressed(bool pressed);
    void RefreshLook();

    bool isPressed = false, isDropped = false, looksOff = false;
    float pressTime = 0, pressFrom = 1, pressFactor = 1;
    Vec2 restScale, pressedScale;
    Ptr<Sprite> shownStateSprite, restOverride;

    bool interactable = true;
    Ref<Image> face; // else the image on this object
    Ptr<Sprite> pressedSprite;
    Ptr<Sprite> disabledSprite; // without one, the control fades to `disabledAlpha`
    float disabledAlpha = 0.55f;
    Color disabledOutline{0, 0, 0, 0}; // of the labels, when set
    float pressDrop = 0;               // how far the children of a pressed face drop

    OPTIONAL(face)
    FIELDS(Selectable, Component, interactable, face, pressedSprite, disabledSprite, disabledAlpha, disabledOutline, pressDrop, pressScale)
};

}
