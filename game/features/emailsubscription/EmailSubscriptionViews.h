#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class InputField;
class Label;
}

namespace Com::Velquor::Corvane {

// What each popup of the chain hands to the next.
struct EmailChain {
    bool isFromSettings = false; // a change of address; a first one has the words of the reward, also from the settings
    Delegate<void()> closeAction;
    std::string typedEmail; // shown again when he comes back to the prompt
};

// One popup of the chain. Closing any ends all of it.
class EmailSubscriptionStepView : public BaseWindowView {
public:
    void Close() override;

protected:
    void Begin(EmailChain givenChain, const char* headerKey, const std::string& message);

    EmailChain chain;

private:
    Ref<Label> headerText, msgText;

    FIELDS(EmailSubscriptionStepView, BaseWindowView, headerText, msgText)
};

// Takes the address.
class EmailSubscriptionPromptView : public EmailSubscriptionStepView {
public:
    void Populate(EmailChain givenChain);

private:
    std::string TypedEmail() const;
    void OnInputChanged();
    void Continue();

    Ref<InputField> newEmailInput;
    Ref<Label> noteText;
    Ref<Button> continueButton;

    FIELDS(EmailSubscriptionPromptView, EmailSubscriptionStepView, newEmailInput, noteText, continueButton)
};

// Asks whether the new address is right; without one, whether the known one is to be changed.
class EmailSubscriptionConfirmationView : public EmailSubscriptionStepView {
public:
    void Populate(EmailChain givenChain, const std::string& newEmail);

private:
    Ref<Label> promptMsgText, proceedButtonText, neverMindButtonText;
    Ref<Button> proceedButton, neverMindButton;

    FIELDS(EmailSubscriptionConfirmationView, EmailSubscriptionStepView, promptMsgText, proceedButtonText, neverMindButtonText,
           proceedButton, neverMindButton)
};

// Sends the player to his mail.
class EmailSubscriptionVerificationView : public EmailSubscriptionStepView {
public:
    void Populate(EmailChain givenChain);

private:
    Ref<Button> finishButton;

    FIELDS(EmailSubscriptionVerificationView, EmailSubscriptionStepView, finishButton)
};

}
