/*
 * Declares a popup that hands itself to a callback when the player continues.
 */
#pragma once
#include "engine/ui/controls/Button.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Explains a feature when the player first opens it.
class BaseFeatureFUEPopupView : public BaseViewComponent {
public:
    using CloseCallback = Delegate<void(Ref<BaseFeatureFUEPopupView>)>;

    // The base ignores `fueId`; an override can use it.
    virtual void Populate(const std::string& fueId, CloseCallback onClose);

private:
    void OnContinueClick();

    // Set by Populate, and emptied by the click.
    CloseCallback onCloseCallback;

    Ref<Button> continueButton;

    FIELDS(BaseFeatureFUEPopupView, BaseViewComponent, continueButton)
};

}
