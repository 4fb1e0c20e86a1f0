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

// The form for the guest's name and address. Each entry goes to the manager when the player leaves its field.
class LoyaltyRewardsPersonalInfoView : public BaseViewComponent {
public:
    void Populate(const List<std::string>& countries);

private:
    // The animator shows what is wrong with the entry.
    void Bind(const Ref<InputField>& input, std::string LoyaltyGuest::*entry, const Ref<Animator>& complaint = {},
              bool (*isValid)() = nullptr);
    void LockName(InputField& input, Button& toolTipButton, BaseTooltip& tooltip);
    void Validate();

    bool tellsWhatIsMissing = false; // once he has pressed the grey button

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
