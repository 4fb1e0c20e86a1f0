#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

class AutoSpinSelectorButton : public BaseViewComponent {
public:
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

// Lets the player choose a number of auto spins. It opens while he holds the spin button, stays open when he lets go, and closes at his
// next tap.
class AutoSpinSelectorView : public BaseViewComponent {
public:
    // Fills the buttons with the numbers of spins that the settings name. Hides a button for which there is none.
    void Populate();
    void ToggleVisibility(bool isVisible) override;

private:
    void OnFrameUpdate();

    int numOfTouchRelease = 0;

    List<Ref<AutoSpinSelectorButton>> buttonsArr;
    Ref<AutoSpinSelectorButton> infiniteSpinsButton;

    OPTIONAL(infiniteSpinsButton)
    FIELDS(AutoSpinSelectorView, BaseViewComponent, buttonsArr, infiniteSpinsButton)
};

}
