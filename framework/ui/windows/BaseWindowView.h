#pragma once
#include "engine/ui/controls/Button.h"
#include "framework/ui/buttons/BaseButtonComponent.h"

namespace Com::Velquor::Pelmont {

// Makes a kind of view a window: its close button sounds and calls `Close`. An `OnComponentReady` of a window begins with the base's.
template <class View> class WindowOf : public View {
public:
    // Tells the opener, once, and goes. A window that ends in another way overrides it.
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

// The base of all that has a close button, unless it must be a screen or the like: that is a `WindowOf<BaseUIScreen>`.
using BaseWindowView = WindowOf<BaseViewComponent>;

}
