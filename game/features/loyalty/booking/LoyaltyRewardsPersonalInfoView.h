#pragma once
#include "framework/ui/buttons/BaseButtonComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Dropdown;
class InputField;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
struct LoyaltyGuest;

// The form for the guest's name and address. `LoyaltyRewardsManager` keeps the entries.
class LoyaltyRewardsPersonalInfoView : public BaseViewComponent {
public:
    void Populate(const List<std::string>& countries);

private:
    // Connects an input field with an entry of `LoyaltyGuest`. `complaint` shows a warning if `isValid` returns false.
    void Bind(const Ref<InputField>& input, std::string LoyaltyGuest::*entry, const Ref<Animator>& complaint = {},
              bool (*isValid)() = nullptr);
    void LockName(InputField& input, Button& toolTipButton, BaseTooltip& tooltip);
    void Validate();

    bool tellsWhatIsMissing = false; // whether the player has already tried to go on with an incomplete form

    Ref<InputField> firstNameInput, lastNameInput, emailInput, phoneInput, addressInput, cityInput, stateInput, zipInput;
    Ref<Dropdown> countryDropdown;
    Ref<Animator> emailTooltipAnimator, phoneTooltipAnimator;
    Ref<Button> firstNameToolTipButton, lastNameToolTipButton, nextButton;
    Ref<BaseTooltip> firstNameTooltip, lastNameTooltip;
    Ref<Label> footerText;

    FIELDS(LoyaltyRewardsPersonalInfoView, BaseViewComponent, firstNameInput, lastNameInput, emailInput, phoneInput, addressInput,
           cityInput, stateInput, zipInput, countryDropdown, emailTooltipAnimator, phoneTooltipAnimator, firstNameToolTipButton,
           lastNameToolTipButton, nextButton, firstNameTooltip, lastNameTooltip, footerText)
};

}
