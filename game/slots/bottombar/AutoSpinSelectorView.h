#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

// One count of the auto-spin selector.
class AutoSpinSelectorButton : public BaseViewComponent {
public:
    static constexpr int InfiniteSpins = INT32_MAX;

    void Populate(int count);
    int NumberOfSpins() const { return numberOfSpins; }
    void SetNumberOfSpins(int value) { numberOfSpins = value; }

protected:
    bool IsValidComponent() override { return button && (buttonText || isInfiniteButton); }
    void OnComponentReady() override;

private:
    void OnButtonClick();

    int numberOfSpins = 0;

    Ref<Button> button;
    Ref<Label> buttonText;
    bool isInfiniteButton = false;

    FIELDS(AutoSpinSelectorButton, BaseViewComponent, button, buttonText, isInfiniteButton)
};

// The counts that open above the spin button while it is held. The release that ends the hold leaves it open; the next one closes it.
class AutoSpinSelectorView : public BaseViewComponent {
public:
    // A button for which the settings have no count is hidden.
    void Populate();
    void ToggleVisibility(bool isVisible) override;

protected:
    void OnComponentDestroyed() override;

private:
    void OnFrameUpdate();

    int numOfTouchRelease = 0;

    List<Ref<AutoSpinSelectorButton>> buttonsArr;
    Ref<AutoSpinSelectorButton> infiniteSpinsButton;

    OPTIONAL(infiniteSpinsButton)
    FIELDS(AutoSpinSelectorView, BaseViewComponent, buttonsArr, infiniteSpinsButton)
};

}
