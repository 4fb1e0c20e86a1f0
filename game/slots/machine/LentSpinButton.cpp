#include "game/slots/machine/LentSpinButton.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Taps.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

LentSpinButton& LentSpinButton::Of(const BaseSlotsMachineView& machine) {
    return *machine.SpinButton()->OwnerSceneObject().GetOrAdd<LentSpinButton>();
}

void LentSpinButton::Lend(BaseSlotsMachineView& machine, Delegate<void()> press) {
    onPress = std::move(press);
    isPressed = false;
    Taps::Renew(OwnerSceneObject());
    machine.SpinButton()->SetInteractable(true);
    machine.RefreshSpinButton();
}

void LentSpinButton::GiveBack(BaseSlotsMachineView& machine) {
    if (!IsLent()) return;
    onPress = nullptr;
    Taps::Renew(OwnerSceneObject());
    machine.SpinButton()->SetInteractable(false); // until the machine is held no more
    machine.RefreshSpinButton();
}

void LentSpinButton::OnPointerChange(bool isDown) {
    const bool wasPressed = std::exchange(isPressed, isDown && IsLent());
    if (!isDown && wasPressed && IsLent()) onPress();
}

}
