/*
 * Joins a UI screen and the modal popup interface in one class, whose behaviour comes partly from
 * the template's fields and partly from the options of each call. The flags
 * `isManualTextGeneration` and `hasSecondaryButton` decide which of the optional parts must be
 * present.
 */
#pragma once
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/popups/IModalPopupView.h"
#include "framework/ui/screens/BaseUIScreen.h"
#include "framework/ui/windows/BaseWindowView.h"

namespace Com::Velquor::Pelmont {

// The message box: a title, a text and up to three buttons. It reports the one that was pressed and closes itself.
class BaseModalPopupView : public WindowOf<BaseUIScreen>, public IModalPopupView {
public:
    std::string ScreenName() const override { return "ModalPopup"; }
    // `IModalPopupView` declares these functions apart from the screen's own, so they are
    // forwarded to give both sides the same answer.
    bool IsVisible() const override { return BaseUIScreen::IsVisible(); }
    void ToggleVisibility(bool isVisible) override { BaseUIScreen::ToggleVisibility(isVisible); }
    void Destroy() override { BaseUIScreen::Destroy(); }
    bool ForceHorizontal() const override { return forceHorizontal; }
    bool StaysOnTop() const override { return staysOnTop; }
    List<Ref<Label>> DynamicsTexts() const override;

    void Populate(const ModalPopupOptions& options) override;
    virtual void SetPrimaryText(const std::string& text);
    void Close() override;

protected:
    bool IsValidComponent() override;
    void OnComponentReady() override;

    virtual void OnPrimaryClick();
    virtual void OnSecondaryClick();

    // This and the next two lines are overwritten by each `Populate`.
    ModalPopupCallback resultCallback;
    JsonValue optionalParams;
    bool secondaryButtonClosePopup = false, staysOnTop = false;

    // If true, `Populate` leaves the title and the text alone, and their labels may be missing.
    bool isManualTextGeneration = false;
    Ref<Label> popupTitleText;
    Ref<Label> popupDescText;
    Ref<Button> primaryButton;
    Ref<Label> primaryText;
    // If false, the second button is never touched, even when the options carry a `cancelText`.
    bool hasSecondaryButton = true;
    Ref<Button> secondaryButton;
    Ref<Label> secondaryText;
    bool forceHorizontal = true;
    // Switched off by `Populate` if present.
    Ref<SceneObject> loaderContainer;

    OPTIONAL(popupTitleText, popupDescText, secondaryButton, secondaryText, loaderContainer)
    FIELDS(BaseModalPopupView, WindowOf<BaseUIScreen>, isManualTextGeneration, popupTitleText, popupDescText, primaryButton, primaryText,
           hasSecondaryButton, secondaryButton, secondaryText, forceHorizontal, loaderContainer)
};

}
