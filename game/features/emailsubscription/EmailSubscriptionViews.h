#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class InputField;
class Label;
}

namespace Com::Velquor::Corvane {

// The data that each popup of the e-mail subscription passes to the next one.
struct EmailChain {
    bool isFromSettings = false; // whether he changes his address in the settings; if not, he enters his first one, which brings coins
    Delegate<void()> closeAction;
    std::string typedEmail; // the address, for the case that he goes back to the popup in which he has typed it
};

// One of the popups in which the player subscribes to e-mails. If he closes it, the next ones don't open.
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

// In this popup, the player enters his address.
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

// Asks whether `newEmail` is right. If it is empty, asks whether the player wants to change his address.
class EmailSubscriptionConfirmationView : public EmailSubscriptionStepView {
public:
    void Populate(EmailChain givenChain, const std::string& newEmail);

private:
    Ref<Label> promptMsgText, proceedButtonText, neverMindButtonText;
    Ref<Button> proceedButton, neverMindButton;

    FIELDS(EmailSubscriptionConfirmationView, EmailSubscriptionStepView, promptMsgText, proceedButtonText, neverMindButtonText,
           proceedButton, neverMindButton)
};

// Tells the player to look for the mail and to tap its link.
class EmailSubscriptionVerificationView : public EmailSubscriptionStepView {
public:
    void Populate(EmailChain givenChain);

private:
    Ref<Button> finishButton;

    FIELDS(EmailSubscriptionVerificationView, EmailSubscriptionStepView, finishButton)
};

}
