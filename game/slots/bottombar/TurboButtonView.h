#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
}

namespace Com::Velquor::Corvane {

// The switch for quick spins. Its state is kept for the next machine, except in a battle, where the player can't change it.
class TurboButtonView : public BaseViewComponent {
public:
    static constexpr const char* IsTurboModeKey = "BaseSlotsMachineView.IsTurboMode";

    void Populate(Delegate<void(bool)> onToggle, bool isOn, bool isAllowed);
    bool IsOn() const { return isOn; }
    void SetIsOn(bool value);

protected:
    void OnComponentReady() override;

private:
    void OnTurboButtonClick();

    Delegate<void(bool)> onToggleCallback;
    bool isOn = false, isAllowed = false;

    Ref<Button> turboButton;
    Ref<SceneObject> onContainer, offContainer;

    FIELDS(TurboButtonView, BaseViewComponent, turboButton, onContainer, offContainer)
};

}
