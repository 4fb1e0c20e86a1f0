#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/firstuse/BaseFeatureFUEPopupView.h"

namespace Com::Velquor::Corvane {

// The introduction, which names the lowest prices. Without one on offer, its sign is gone.
class LoyaltyIntroView : public BaseFeatureFUEPopupView {
public:
    void Populate(const std::string& fueId, CloseCallback onClose) override;

private:
    Ref<SceneObject> buffet, night;
    Ref<Label> buffetText, nightText;

    FIELDS(LoyaltyIntroView, BaseFeatureFUEPopupView, buffet, night, buffetText, nightText)
};

// Asks whether a reservation is really to be cancelled, and says how many gems that keeps.
class LoyaltyCancelPopup : public BaseWindowView {
public:
    static Ref<LoyaltyCancelPopup> CreateView(Ref<SceneObject> parent);
    void Populate(std::int64_t gemsLost, Delegate<void()> onConfirm);

private:
    Ref<Label> messageText;
    Ref<Button> confirmButton, cancelButton;

    FIELDS(LoyaltyCancelPopup, BaseWindowView, messageText, confirmButton, cancelButton)
};

// Asks whether the buffet's voucher is to be used now, and then shows how that went. Its opener takes it away.
class LoyaltyBuffetConfirmPopup : public BaseViewComponent {
public:
    enum class State { Redeem, Success, Fail };

    static Ref<LoyaltyBuffetConfirmPopup> Instantiate(Ref<SceneObject> parent);
    void Populate(Delegate<void()> onConfirm, Delegate<void()> onSuccess, Delegate<void()> onCancel);

    State CurrentState() const { return currentState; }
    // Shows that state, and ends the loading.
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
