#pragma once
#include "engine/core/Routine.h"
#include "game/features/emailsubscription/EmailSubscriptionContract.h"
#include "game/features/emailsubscription/EmailSubscriptionViews.h"

namespace Com::Velquor::Corvane {

// Sends the player's address to the backend, and shows the popups for it, one at a time. For a first address, these are prompt,
// confirmation and verification. If he changes his address, he is first asked whether he wants to.
class EmailSubscriptionManager : public Object, public virtual IEmailSubscription {
public:
    std::string KnownAddress() const override;
    void RequestEmailSubscription(const std::string& email) override;
    void OpenFromSettings() override;
    void DestroyAllPopupViews() override;
    void Destroy() override {}

    // Each of these functions opens a popup in place of the one before: to enter an address, to confirm it, or to tell the player to look
    // for the mail. `Subscribe` also sends the address to the backend.
    void ShowPrompt(EmailChain chain);
    void ShowConfirmation(EmailChain chain, const std::string& newEmail);
    void Subscribe(EmailChain chain, const std::string& newEmail);
    // Makes `view` the open popup, and closes the one before. Needed for a popup that the lobby has created.
    void Adopt(Ref<EmailSubscriptionStepView> view);

protected:
    void OnCreated() override;

private:
    Routine Send(std::string email);
    template <class View> Ref<View> Replace(const char* assetId);

    Ref<EmailSubscriptionStepView> popup;
};

}
