#include "game/features/emailsubscription/EmailSubscriptionViews.h"

#include "engine/core/text/Text.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/LandscapeKeeper.h"
#include "framework/ui/screens/UIEvents.h"
#include "game/CorvaneEngine.h"
#include "game/features/deeplinks/DeepLinksContract.h"
#include "game/features/emailsubscription/EmailSubscriptionManager.h"
#include "game/features/emailsubscription/EmailSubscriptionSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(EmailSubscriptionPromptView)
COMPONENT(EmailSubscriptionConfirmationView)
COMPONENT(EmailSubscriptionVerificationView)

namespace {

constexpr const char *SettingsHeader = "EmailSubscriptionSettingsHeader", *PromptHeader = "EmailSubscriptionPromptHeader";

Ref<EmailSubscriptionManager> Subscription() { return GameEngine::GetService<EmailSubscriptionManager>(); }

}

void EmailSubscriptionStepView::Begin(EmailChain givenChain, const char* headerKey, const std::string& message) {
    LandscapeKeeper::Join(*this);
    chain = std::move(givenChain);
    headerText->SetText(GetLocalizedString(headerKey));
    msgText->SetText(message);
}

void EmailSubscriptionStepView::Close() {
    std::exchange(chain.closeAction, {})();
    Hide(true);
    GameEngine::Dispatch<BaseUIElementEvent>(BaseUIElementEvent::OnClosed);
}

void EmailSubscriptionPromptView::Populate(EmailChain givenChain) {
    if (givenChain.isFromSettings) Begin(givenChain, SettingsHeader, GetLocalizedString("EmailSubscriptionSettingsNewEmailMsg"));
    else
        Begin(givenChain, PromptHeader,
              Format(GetLocalizedString("EmailSubscriptionPromptMsg"),
                     GameSettings<EmailSubscriptionSettings>().EmailSubscriptionRewardAmount()));
    newEmailInput->SetText(chain.typedEmail);
    newEmailInput->OnValueChanged().Add({this, &EmailSubscriptionPromptView::OnInputChanged});
    newEmailInput->OnSubmit().Add({this, &EmailSubscriptionPromptView::Continue});
    continueButton->SetOnClick({this, &EmailSubscriptionPromptView::Continue});
    OnInputChanged();
}

// The address in the field, without the space that a phone's keyboard adds after an address that it suggests.
std::string EmailSubscriptionPromptView::TypedEmail() const { return Text::Trim(newEmailInput->Text()); }

void EmailSubscriptionPromptView::OnInputChanged() {
    const std::string email = TypedEmail();
    const bool isValid = StringExtensions::ValidEmail(email);
    noteText->SetText(isValid ? "" : GetLocalizedString(email.empty() ? "EmailSubscriptionNoteText" : "EmailSubscriptionInvalidEmailMsg"));
    continueButton->SetInteractable(isValid);
}

void EmailSubscriptionPromptView::Continue() {
    if (!continueButton->Interactable()) return;
    AudioUtils::PlayButtonSound();
    chain.typedEmail = TypedEmail();
    Subscription()->ShowConfirmation(chain, chain.typedEmail);
}

void EmailSubscriptionConfirmationView::Populate(EmailChain givenChain, const std::string& newEmail) {
    const auto wire = [this](const Ref<Button>& button, auto action) {
        button->SetOnClick({this, [action] { AudioUtils::PlayButtonSound(), action(); }});
    };
    const auto showPrompt = [this] { Subscription()->ShowPrompt(chain); };
    proceedButtonText->SetText(GetLocalizedString("EmailSubscriptionSettingsPromptProceed"));
    if (newEmail.empty()) {
        // Without a confirmed address, the player goes on as if he entered his first one, for which he gets coins.
        const std::string address = Subscription()->KnownAddress();
        const bool isConfirmed = !CorvaneEngine::PlayerEmail().empty();
        if (!isConfirmed) givenChain.isFromSettings = false, givenChain.typedEmail = address;
        Begin(givenChain, SettingsHeader,
              Format(GetLocalizedString(isConfirmed ? "EmailSubscriptionSettingsMsg" : "EmailSubscriptionUnconfirmedMsg"), address));
        promptMsgText->SetText(
            GetLocalizedString(isConfirmed ? "EmailSubscriptionSettingsPromptMsg" : "EmailSubscriptionUnconfirmedPromptMsg"));
        neverMindButtonText->SetText(GetLocalizedString("EmailSubscriptionSettingsPromptNeverMind"));
        wire(neverMindButton, [this] { Close(); });
        wire(proceedButton, showPrompt);
    } else {
        Begin(givenChain, givenChain.isFromSettings ? SettingsHeader : PromptHeader,
              GetLocalizedString("EmailSubscriptionConfirmationMsg"));
        promptMsgText->SetText(newEmail);
        wire(neverMindButton, showPrompt);
        wire(proceedButton, [this, newEmail] { Subscription()->Subscribe(chain, newEmail); });
    }
}

void EmailSubscriptionVerificationView::Populate(EmailChain givenChain) {
    if (givenChain.isFromSettings) Begin(givenChain, SettingsHeader, GetLocalizedString("EmailSubscriptionSettingsVerificationMsg"));
    else Begin(givenChain, "EmailSubscriptionVerificationHeader", GetLocalizedString("EmailSubscriptionVerificationMsg"));
    finishButton->SetOnClick({this, [this] { AudioUtils::PlayButtonSound(), Close(); }});
    // Closes the popup when the player has tapped the link in the mail.
    GameEngine::AddEventListener(DeepLinkEvents::OnPendingDeepLinksFound, {this, &EmailSubscriptionVerificationView::Close});
}

}
