/*
 * Shows a popup with a single button, which closes it and reports back.
 */
#include "game/firstuse/BaseFeatureFUEPopupView.h"

#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseFeatureFUEPopupView)

void BaseFeatureFUEPopupView::Populate(const std::string& /*fueId*/, CloseCallback onClose) {
    onCloseCallback = std::move(onClose);
    continueButton->SetOnClick({this, &BaseFeatureFUEPopupView::OnContinueClick});
    Show();
}

void BaseFeatureFUEPopupView::OnContinueClick() {
    Hide();
    AudioUtils::PlayHappyButtonSound();
    // The field is emptied before the call, and Destroy comes last, so the callback still receives
    // an existing popup.
    std::exchange(onCloseCallback, {})(this);
    Destroy();
}

}
