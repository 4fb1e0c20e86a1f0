/*
 * Fills a message box from its options and turns each way of leaving it into a result code.
 * `Populate` has to run before a button is pressed, since it stores the callback and the
 * parameters that the three handlers pass on. Each handler first announces the closing, then
 * reports its code. Hiding comes last, so the callback runs before the popup is taken away.
 */
#include "framework/ui/popups/BaseModalPopupView.h"

#include "engine/ui/controls/Taps.h"
#include "framework/core/GameEngine.h"
#include "framework/core/scene/ControlExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/UIEvents.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseModalPopupView)

namespace {

void AnnounceClose() { GameEngine::Dispatch<BaseUIElementEvent>(BaseUIElementEvent::OnClosed); }

}

// Checks what `Populate` later uses without a test: the title and the text unless they are made
// elsewhere, and the second button with its label if the template has one.
bool BaseModalPopupView::IsValidComponent() {
    return Base::IsValidComponent() && (isManualTextGeneration || (popupTitleText && popupDescText)) &&
           (!hasSecondaryButton || (secondaryButton && secondaryText)) && DynamicsTexts().All(RichTextExtensions::IsDynamicText);
}

void BaseModalPopupView::OnComponentReady() {
    Base::OnComponentReady();
    if (hasSecondaryButton) secondaryButton->OnClick().Add({this, &BaseModalPopupView::OnSecondaryClick});
    primaryButton->OnClick().Add({this, &BaseModalPopupView::OnPrimaryClick});
}

List<Ref<Label>> BaseModalPopupView::DynamicsTexts() const {
    List<Ref<Label>> labels;
    // Labels that the template leaves out are skipped, so callers get no null entries.
    for (const Ref<Label>& label : {popupTitleText, popupDescText, primaryText, secondaryText})
        if (label) labels.Add(label);
    return labels;
}

void BaseModalPopupView::Populate(const ModalPopupOptions& options) {
    if (!isManualTextGeneration) {
        popupTitleText->SetText(options.title);
        popupDescText->SetText(options.content);
    }
    if (loaderContainer) loaderContainer->SetActive(false);

    if (!options.confirmText.empty()) SetPrimaryText(options.confirmText);
    // An empty text hides the button, and its label keeps the old words. With "OK" and an empty
    // `cancelText`, just the primary button remains of these two.
    primaryButton->OwnerSceneObject().SetActive(!options.confirmText.empty());
    if (hasSecondaryButton) {
        if (!options.cancelText.empty()) secondaryText->SetText(options.cancelText);
        secondaryButton->OwnerSceneObject().SetActive(!options.cancelText.empty());
    }
    SceneObject& yes = primaryButton->OwnerSceneObject(); // a hasty second tap must not agree to a question
    // Only a popup with a `cancelText` counts as a question. The check for an existing
    // `WeightyTap` keeps a second `Populate` from adding another.
    if (!options.cancelText.empty() && !yes.Get<WeightyTap>()) yes.Add<WeightyTap>();
    closeButton->OwnerSceneObject().SetActive(options.showCloseButton);

    resultCallback = options.resultCallback;
    optionalParams = options.optionalParams;
    secondaryButtonClosePopup = options.secondaryButtonClosePopup;
    staysOnTop = options.staysOnTop;
}

void BaseModalPopupView::SetPrimaryText(const std::string& text) { primaryText->SetText(text); }

void BaseModalPopupView::OnPrimaryClick() {
    AnnounceClose();
    resultCallback(ModalPopupResultCode::PrimaryAction, optionalParams);
    AudioUtils::PlayButtonSound();
    Hide(true);
}

void BaseModalPopupView::OnSecondaryClick() {
    AnnounceClose();
    AudioUtils::PlaySadButtonSound();
    resultCallback(ModalPopupResultCode::SecondaryAction, optionalParams);
    // The caller can keep the popup open after this answer, so the callback may run more than once
    // for one popup.
    if (secondaryButtonClosePopup) Hide(true);
}

void BaseModalPopupView::Close() {
    AnnounceClose();
    resultCallback(ModalPopupResultCode::Close, optionalParams);
    AudioUtils::PlayClosePopupSound();
    Hide(true);
}

}
