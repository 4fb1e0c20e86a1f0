#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/firstuse/BaseFeatureFUEPopupView.h"

namespace Com::Velquor::Corvane {

// Explains the resorts on the first visit, and shows the lowest prices for a buffet and a night. A price is hidden if nothing of its kind
// can be booked.
class LoyaltyIntroView : public BaseFeatureFUEPopupView {
public:
    void Populate(const std::string& fueId, CloseCallback onClose) override;

private:
    Ref<SceneObject> buffet, night;
    Ref<Label> buffetText, nightText;

    FIELDS(LoyaltyIntroView, BaseFeatureFUEPopupView, buffet, night, buffetText, nightText)
};

// Asks whether the player really wants to cancel his booking, and says how many gems he won't get back.
class LoyaltyCancelPopup : public BaseWindowView {
public:
    static Ref<LoyaltyCancelPopup> CreateView(Ref<SceneObject> parent);
    void Populate(std::int64_t gemsLost, Delegate<void()> onConfirm);

private:
    Ref<Label> messageText;
    Ref<Button> confirmButton, cancelButton;

    FIELDS(LoyaltyCancelPopup, BaseWindowView, messageText, confirmButton, cancelButton)
};

// Asks whether to use the buffet's voucher now, and then shows whether that has worked. The window that opens this popup must destroy it.
class LoyaltyBuffetConfirmPopup : public BaseViewComponent {
public:
    enum class State { Redeem, Success, Fail };

    static Ref<LoyaltyBuffetConfirmPopup> Instantiate(Ref<SceneObject> parent);
    void Populate(Delegate<void()> onConfirm, Delegate<void()> onSuccess, Delegate<void()> onCancel);

    State CurrentState() const { return currentState; }
    // Shows the popup's page for `state`, and hides the loading indicator.
    void SetState(State state);
    void SetLoading(bool isLoading) { loadingTransform->SetActive(isLoading); }

private:
    State currentState = State::Redeem;

    Ref<Button> redeemConfirm, redeemCancel, successConfirm, failConfirm, failContactUs;
    Ref<SceneObject> loadingTransform, redeemTransform, successTransform, failTransform;

    FIELDS(LoyaltyBuffetConfirmPopup, BaseViewComponent, redeemConfirm, redeemCancel, successConfirm, failConfirm, failContactUs,
           loadingTransform, redeemTransform, successTransform, failTransform)
};

}
