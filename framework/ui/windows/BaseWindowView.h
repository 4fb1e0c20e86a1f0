#pragma once
#include "engine/ui/controls/Button.h"
#include "framework/ui/buttons/BaseButtonComponent.h"

namespace Com::Velquor::Pelmont {

// Makes a view a window: its close button plays a sound and calls `Close`. An override of `OnComponentReady` must call the base version
// first.
template <class View> class WindowOf : public View {
public:
    // Calls the action of `SetOnClose` once and destroys the window. Override it for a window that closes in another way.
    virtual void Close() {
        std::exchange(onClose, {})();
        this->Destroy();
    }
    void SetOnClose(Delegate<void()> action) { onClose = std::move(action); }

protected:
    void OnComponentReady() override {
        View::OnComponentReady();
        if (closeButton) closeButton->OnClick().Add({this, &WindowOf::OnCloseButtonClick});
    }

    Ref<Button> closeButton;

private:
    void OnCloseButtonClick() {
        BaseButtonComponent::Play(closeSound);
        Close();
    }

    Delegate<void()> onClose;

    ButtonSound closeSound = ButtonSound::Close;

    FIELDS(WindowOf, View, closeButton, closeSound)
};

// The base of all views with a close button, except screens: those derive from `WindowOf<BaseUIScreen>`.
using BaseWindowView = WindowOf<BaseViewComponent>;

}
