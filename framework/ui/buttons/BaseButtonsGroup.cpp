/*
 * Turns pointer releases on a row of buttons into tab changes. A release that passes the checks in
 * OnPointerTrigger goes to the listener and then to MakeCurrent. The interactable flag is the
 * group's one record of which tab is current.
 */
#include "framework/ui/buttons/BaseButtonsGroup.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/PointerRelay.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseButtonsGroup)

void BaseButtonsGroup::OnComponentReady() {
    for (const Ref<Button>& button : groupButtons)
        button->OwnerSceneObject().Add<PointerRelay>()->Up.Add(
            {this, [this, button](const PointerEvent& event) { OnPointerTrigger(button, event); }});
    MakeCurrent(defaultButton);
}

void BaseButtonsGroup::OnPointerTrigger(const Ref<Button>& pressed, const PointerEvent& release) {
    // Ignores a finger that slid off the tab or scrolls the row, as it hasn't chosen the tab.
    if (release.dragged || !release.hovered.Contains(&pressed->OwnerSceneObject())) return;
    // An interactable tab is already the current one, so the listener isn't told again.
    if (!activeListener || pressed->Interactable()) return;
    activeListener(pressed);
    MakeCurrent(pressed);
}

void BaseButtonsGroup::MakeCurrent(const Ref<Button>& current) {
    for (const Ref<Button>& button : groupButtons)
        if (button) button->SetInteractable(button == current);
    // Covers a button that isn't listed in groupButtons.
    if (current) current->SetInteractable(true);
}

}
