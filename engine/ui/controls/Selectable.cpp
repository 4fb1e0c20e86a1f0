#include "engine/ui/controls/Selectable.h"

#include "engine/animation/Ease.h"
#include "engine/core/Clock.h"
#include "engine/core/FrameLoop.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/AwakeControls.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

namespace Com::Velquor {

COMPONENT(Selectable)

// Moves the controls that are held or springing back; the others cost nothing.
class PressMotion final : public FrameSystem {
public:
    PressMotion() : FrameSystem(FramePhase::LateUpdate, 1) {}

    void Step() override {
        for (int i = moving.Count() - 1; i >= 0; --i)
            if (!moving[i] || !moving[i]->StepPress(float(Clock::RealDeltaTime()))) moving.RemoveAt(i);
    }
    void Reset() override { moving.Clear(); }

    // Until the next step, so that the pointer, clips and tweens find each control as it is without the press. Whoever holds it by its edge
    // would let go beside it. And a clip that begins or goes on from there would take the pressed size for its own, and the dropped place
    // of a badge.
    void Lift() {
        for (const Ref<Selectable>& control : moving) {
            if (!control) continue;
            SceneObject& object = control->OwnerSceneObject();
            if (object.Scale() == control->pressedScale) object.SetScale(control->restScale);
            control->Drop(false);
        }
    }

    List<Ref<Selectable>> moving;
};

namespace {
constexpr float PressSeconds = 0.08f, ReleaseSeconds = 0.18f;
PressMotion motion;

class PressPause final : public FrameSystem {
public:
    PressPause() : FrameSystem(FramePhase::Pointer, -1) {}

    void Step() override { motion.Lift(); }
} pressPause;

List<Ref<Selectable>>& Awake() {
    static auto& awake = *new List<Ref<Selectable>>;
    return awake;
}
void ForgetLostControls() {
    Awake().RemoveAll([](const Ref<Selectable>& control) { return !control; });
}
}

const List<Ref<Selectable>>& AwakeControls() {
    ForgetLostControls();
    return Awake();
}

void Selectable::SetInteractable(bool isInteractable) {
    if (interactable == isInteractable) return;
    interactable = isInteractable;
    if (!interactable) SetPressed(false);
    RefreshLook();
}

bool Selectable::CanBeUsed() const { return interactable && IsActiveAndEnabled() && CanvasGroup::AllowsInteraction(OwnerSceneObject()); }

void Selectable::OnPointerDown(const PointerEvent&) { SetPressed(CanBeUsed()); }
void Selectable::OnPointerUp(const PointerEvent&) { SetPressed(false); }

void Selectable::OnWake() {
    static int room = 100;
    if (Awake().Count() >= room) {
        ForgetLostControls();
        room = 100 + 2 * Awake().Count();
    }
    Awake().Add(this);
    for (const Ref<Graphic>& graphic : {Ref<Graphic>(face), OwnerSceneObject().Get<Graphic>()})
        if (graphic) graphic->SetRaycastTarget(true);
    RefreshLook();
}

void Selectable::OnDisable() {
    SetPressed(false);
    pressTime = ReleaseSeconds;
    if (pressFactor != 1) ApplyScale(1);
    Drop(false);
    if (Pointer::Selected().Get() == &OwnerSceneObject()) Pointer::SetSelected({});
}

void Selectable::SetPressed(bool pressed) {
    if (isPressed == pressed) return;
    isPressed = pressed;
    pressTime = 0;
    pressFrom = pressFactor;
    if (!motion.moving.Contains(this)) motion.moving.Add(this);
    RefreshLook();
}

bool Selectable::StepPress(float seconds) {
    pressTime += seconds;
    const float share = std::min(1.0f, pressTime / (isPressed ? PressSeconds : ReleaseSeconds));
    ApplyScale(std::lerp(pressFrom, isPressed ? pressScale : 1.0f, Eased(isPressed ? Ease::OutQuad : Ease::OutBack, share)));
    Drop(isPressed);
    return isPressed || share < 1;
}

void Selectable::ApplyScale(float factor) {
    SceneObject& object = OwnerSceneObject();
    // A scale other than the one left here was written by a clip or a tween, and is the new one to return to.
    if (pressFactor == 1 || object.Scale() != pressedScale) restScale = object.Scale();
    pressFactor = factor;
    pressedScale = restScale * factor;
    object.SetScale(pressedScale);
}

void Selectable::Drop(bool isDown) {
    if (pressDrop == 0 || std::exchange(isDropped, isDown) == isDown) return;
    if (const Ref<Image> image = face ? face : OwnerSceneObject().Get<Image>())
        for (SceneObject* child : image->OwnerSceneObject().Children())
            child->SetAnchoredPosition(child->AnchoredPosition() + Vec2{0, isDown ? -pressDrop : pressDrop});
}

void Selectable::RefreshLook() {
    SceneObject& object = OwnerSceneObject();
    if (const Ref<Image> image = face ? face : object.Get<Image>()) {
        const Ptr<Sprite> stateSprite = !interactable ? disabledSprite : isPressed ? pressedSprite : nullptr;
        // An override that somebody else set, also meanwhile, is the one to show at rest.
        if (image->OverrideSprite() != shownStateSprite) restOverride = image->OverrideSprite();
        if (stateSprite || shownStateSprite) image->SetOverrideSprite(stateSprite ? stateSprite : restOverride);
        if (!stateSprite) restOverride = {};
        shownStateSprite = stateSprite;
    }

    if (std::exchange(looksOff, !interactable) == !interactable) return;
    if (!disabledSprite && disabledAlpha != 1) object.GetOrAdd<CanvasGroup>()->SetAlpha(looksOff ? disabledAlpha : 1);
    if (disabledOutline.a > 0)
        for (const Ref<Label>& label : object.GetAllInChildren<Label>(Search::IncludeInactive))
            label->SetOutlineColor(looksOff ? disabledOutline : Color{0, 0, 0, 0});
}

}
