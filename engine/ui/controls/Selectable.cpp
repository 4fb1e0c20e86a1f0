#include "engine/ui/controls/Selectable.h"

#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/AwakeControls.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace Com::Velquor {

COMPONENT(Selectable)

namespace {
constexpr float PressSeconds = 0.08f, ReleaseSeconds = 0.18f;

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
    press.Complete();
    if (Pointer::Selected().Get() == &OwnerSceneObject()) Pointer::SetSelected({});
}

void Selectable::SetPressed(bool pressed) {
    if (std::exchange(isPressed, pressed) == pressed) return;
    if (pressScale != 1) {
        const Ref<CanvasGroup> whole = OwnerSceneObject().GetOrAdd<CanvasGroup>();
        press.Kill();
        press = Tween::Value(whole->DrawnScale(), isPressed ? pressScale : 1, isPressed ? PressSeconds : ReleaseSeconds,
                             {whole.Get(), &CanvasGroup::SetDrawnScale})
                    .Ease(isPressed ? Ease::OutQuad : Ease::OutBack);
    }
    if (const Ref<Image> image = pressDrop != 0 ? Face() : nullptr)
        image->OwnerSceneObject().GetOrAdd<CanvasGroup>()->SetDrawnSinking(isPressed ? pressDrop : 0);
    RefreshLook();
}

Ref<Image> Selectable::Face() const { return face ? face : OwnerSceneObject().Get<Image>(); }

void Selectable::RefreshLook() {
    SceneObject& object = OwnerSceneObject();
    if (const Ref<Image> image = Face()) {
        const Ptr<Sprite> stateSprite = !interactable ? disabledSprite : isPressed ? pressedSprite : nullptr;
        // While the control is pressed or disabled, its own sprite for that replaces any override sprite that other code has set. The
        // latter is kept in `restOverride`, and shown again afterwards.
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
