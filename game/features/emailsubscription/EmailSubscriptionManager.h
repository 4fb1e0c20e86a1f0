#pragma once
#include "engine/core/Routine.h"
#include "game/features/emailsubscription/EmailSubscriptionContract.h"
#include "game/features/emailsubscription/EmailSubscriptionViews.h"

namespace Com::Velquor::Corvane {

// Sends the player's address to the backend, and keeps the one popup of the chain that is open.
//     A first address: prompt, confirmation, verification. A change: the question whether to change it, and then the same.
class EmailSubscriptionManager : public Object, public virtual IEmailSubscription {
public:
    std::string KnownAddress() const override;
    void RequestEmailSubscription(const std::string& email) override;
    void OpenFromSettings() override;
    void DestroyAllPopupViews() override;
    void Destroy() override {}

    // Each of these popups takes the place of the one before it.
    void ShowPrompt(EmailChain chain);
    void ShowConfirmation(EmailChain chain, const std::string& newEmail);
    void Subscribe(EmailChain chain, const std::string& newEmail);
    // Takes over the prompt that the lobby has made.
    void Adopt(Ref<EmailSubscriptionStepView> view);

protected:
    void OnCreated() override;

private:
    Routine Send(std::string email);
    template <class View> Ref<View> Replace(const char* assetId);

    Ref<EmailSubscriptionStepView> popup;
};

}
