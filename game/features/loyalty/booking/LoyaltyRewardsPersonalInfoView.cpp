#include "game/features/loyalty/booking/LoyaltyRewardsPersonalInfoView.h"

#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/PointerRelay.h"
#include "framework/core/extensions/StringExtensions.h"
#include "game/features/loyalty/LoyaltyRewardsManager.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor::Corvane {

COMPONENT(LoyaltyRewardsPersonalInfoView)

namespace {

LoyaltyGuest& Guest() { return LoyaltyRewardsManager::Get()->guest; }
bool ValidEmail() { return StringExtensions::ValidEmail(Guest().email); }
bool ValidPhone() { return StringExtensions::ValidPhoneNumber(Guest().phone); }
bool ValidState() { return !Guest().state.empty() || (Guest().country != "United States of America" && Guest().country != "Canada"); }

// The caption of the first field in the form that is still empty or wrong.
const char* MissingEntry() {
    const LoyaltyGuest& guest = Guest();
    const std::pair<const char*, bool> entries[] = {{"LoyaltyRewardsFirstName", !guest.firstName.empty()},
                                                    {"LoyaltyRewardsLastName", !guest.lastName.empty()},
                                                    {"LoyaltyRewardsEmail", ValidEmail()},
                                                    {"LoyaltyRewardsPhone", ValidPhone()},
                                                    {"LoyaltyRewardsCountry", !guest.country.empty()},
                                                    {"LoyaltyRewardsStreet", !guest.address.empty()},
                                                    {"LoyaltyRewardsCity", !guest.city.empty()},
                                                    {"LoyaltyRewardsState", ValidState()},
                                                    {"LoyaltyRewardsZip", !guest.zip.empty()}};
    for (const auto& [caption, isFilledIn] : entries)
        if (!isFilledIn) return caption;
    return nullptr;
}

}

void LoyaltyRewardsPersonalInfoView::Populate(const List<std::string>& countries) {
    LoyaltyGuest& guest = Guest();
    Bind(firstNameInput, &LoyaltyGuest::firstName);
    Bind(lastNameInput, &LoyaltyGuest::lastName);
    Bind(emailInput, &LoyaltyGuest::email, emailTooltipAnimator, ValidEmail);
    Bind(phoneInput, &LoyaltyGuest::phone, phoneTooltipAnimator, ValidPhone);
    Bind(addressInput, &LoyaltyGuest::address);
    Bind(cityInput, &LoyaltyGuest::city);
    Bind(stateInput, &LoyaltyGuest::state);
    Bind(zipInput, &LoyaltyGuest::zip);

    if (!countries.Contains(guest.country)) guest.country.clear();
    countryDropdown->SetOptions(countries);
    countryDropdown->SetValueWithoutNotify(countries.IndexOf(guest.country));
    countryDropdown->OnValueChanged().Add({this, [this](int index) {
                                               Guest().country = countryDropdown->Options()[index];
                                               Validate();
                                           }});

    LockName(*firstNameInput, *firstNameToolTipButton, *firstNameTooltip);
    LockName(*lastNameInput, *lastNameToolTipButton, *lastNameTooltip);
    TellWhyOff(nextButton, {this, [this] {
                                tellsWhatIsMissing = true;
                                Validate();
                            }});
    nextButton->OnClick().Add({this, [] { LoyaltyRewardsManagerEvent::Send(LoyaltyRewardsManagerEvent::OnNextButtonClick); }});
    Validate();
}

void LoyaltyRewardsPersonalInfoView::Bind(const Ref<InputField>& input, std::string LoyaltyGuest::*entry, const Ref<Animator>& complaint,
                                          bool (*isValid)()) {
    input->SetTextWithoutNotify(Guest().*entry);
    if (complaint && !input->Text().empty()) complaint->SetBool("IsVisible", !isValid());
    // The warning disappears as soon as the entry is right, but appears only when the player leaves the field.
    const auto take = [=, this](const std::string& text, bool isLeft) {
        if (!GameEngine::HasService<LoyaltyRewardsManager>()) return; // the service is gone if the game ends while he types
        Guest().*entry = Text::Trim(text);
        if (complaint && (isLeft || isValid())) complaint->SetBool("IsVisible", !isValid());
        Validate();
    };
    input->OnValueChanged().Add({this, [take](const std::string& text) { take(text, false); }});
    input->OnEndEdit().Add({this, [take](const std::string& text) { take(text, true); }});
}

// Locks the field if the backend already knows the guest's name, which then can't be changed. A button over the field explains this in a
// tooltip.
void LoyaltyRewardsPersonalInfoView::LockName(InputField& input, Button& toolTipButton, BaseTooltip& tooltip) {
    const bool isLocked = LoyaltyRewardsManager::Get()->enforceName;
    tooltip.Populate({});
    input.SetInteractable(!isLocked);
    toolTipButton.OwnerSceneObject().SetActive(isLocked);
}

void LoyaltyRewardsPersonalInfoView::Validate() {
    const char* missing = MissingEntry();
    nextButton->SetInteractable(!missing);
    const bool isNameEnforced = LoyaltyRewardsManager::Get()->enforceName;
    footerText->SetText(missing && tellsWhatIsMissing
                            ? Format(GetLocalizedString("LoyaltyRewardsFooterMissing"), GetLocalizedString(missing))
                            : GetLocalizedString(isNameEnforced ? "LoyaltyRewardsFooterNameEnforced" : "LoyaltyRewardsFooterNameWarning"));
}

}
