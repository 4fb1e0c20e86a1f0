#include "game/notifications/BaseTooltip.h"

#include "engine/platform/Input.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/controls/Taps.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseTooltip)

void BaseTooltip::Populate(std::string_view tooltipText, Delegate<void()> whenGone, bool closesOnTap) {
    if (button) button->OnClick().Add({this, &BaseTooltip::OnButtonClick});
    if (text) text->SetText(tooltipText);
    tapDismiss = closesOnTap;
    onDisappear = std::move(whenGone);
    OwnerSceneObject().SetActive(false);
}

void BaseTooltip::ToggleTooltip(bool toggleOn, std::string_view tooltipText) {
    SceneObject& object = OwnerSceneObject();
    if (!toggleOn) {
        if (object.IsActiveInHierarchy() && !std::exchange(isDisappearing, true)) animator->SetTrigger("Dismiss");
        return;
    }
    if (text && !tooltipText.empty()) text->SetText(tooltipText);
    // opens only beside a visible control, or it would appear later together with the control
    object.SetActive(object.Parent()->IsActiveInHierarchy());
    if (isDisappearing && allowRetrigger) {
        isDisappearing = false;
        animator->ResetTrigger("Dismiss");
        animator->SetTrigger("Retrigger");
    }
}

void BaseTooltip::DisableButton() {
    if (button) button->OnClick().Remove({this, &BaseTooltip::OnButtonClick});
    OwnerSceneObject().SetActive(false);
}

bool BaseTooltip::ClosesOnTap() const { return tapDismiss && !isDisappearing && IsVisible() && Taps::HasBeenSeen(OwnerSceneObject()); }

void BaseTooltip::OnButtonClick() { ToggleTooltip(!ClosesOnTap()); }

// Closes the balloon if the player presses anywhere but on its button. OnButtonClick handles the button, and would open the balloon again
// if it were already closed.
void BaseTooltip::OnUpdate() {
    if (!Input::WasPointerPressed() || !ClosesOnTap()) return;
    if (!button || Pointer::ControlAt(Input::PointerPosition()) != &button->OwnerSceneObject()) ToggleTooltip(false);
}

void BaseTooltip::OnDisable() {
    if (std::exchange(isDisappearing, false)) OwnerSceneObject().SetActive(false);
}

void BaseTooltip::DisappearAnimationComplete() {
    OwnerSceneObject().SetActive(false);
    onDisappear();
}

}
