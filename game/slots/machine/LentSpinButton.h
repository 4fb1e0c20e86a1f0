#pragma once
#include "engine/core/Delegate.h"
#include "engine/scene/Component.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Beside the spin button: while a show waits for its player to press a button of its own, such as the one in the middle of a wheel, the
// spin button does the same, and neither spins nor opens the auto spins. Whoever borrows it gives it back before the show's hold ends.
class LentSpinButton : public Component {
public:
    static LentSpinButton& Of(const BaseSlotsMachineView& machine);

    void Lend(BaseSlotsMachineView& machine, Delegate<void()> press);
    void GiveBack(BaseSlotsMachineView& machine);
    bool IsLent() const { return bool(onPress); }

    // A tap that began before, or ends after, is none.
    void OnPointerChange(bool isDown);

private:
    Delegate<void()> onPress;
    bool isPressed = false;

    FIELDS(LentSpinButton, Component)
};

}
