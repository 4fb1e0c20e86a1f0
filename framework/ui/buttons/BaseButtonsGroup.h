#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Button;
struct PointerEvent;
}

namespace Com::Velquor::Pelmont {

using OnToggleRequestDelegate = Delegate<void(Ref<Button>)>;

// A row of buttons that act as tabs: a press makes a tab the current one. Only the current tab is set to be interactable, so that it looks
// bright. The others react to presses all the same.
class BaseButtonsGroup : public BaseViewComponent {
public:
    // Sets the listener that is told of the pressed button, before the group switches to that button. Without a listener, the group ignores
    // presses.
    void SetToggleRequestListener(OnToggleRequestDelegate listener) { activeListener = std::move(listener); }

protected:
    void OnComponentReady() override;

private:
    void OnPointerTrigger(const Ref<Button>& pressed, const PointerEvent& release);
    void MakeCurrent(const Ref<Button>& current);

    OnToggleRequestDelegate activeListener;

    List<Ref<Button>> groupButtons;
    Ref<Button> defaultButton;

    FIELDS(BaseButtonsGroup, BaseViewComponent, groupButtons, defaultButton)
};

}
