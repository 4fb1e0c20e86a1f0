#pragma once
#include "game/features/invitational/windows/entry/InvitationalNewUserModal.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
class BaseStorageItemView;
}

// The pages that a player sees before the form in which he types his entry code for an invitational tournament.
namespace Com::Velquor::Corvane {

// A summary of an invitational tournament: what players can win, what the entry costs, and how much time is left to play.
class InvitationalSummaryModal : public BaseViewComponent {
public:
    void Populate(const Ref<InvitationalNewUserModal>& owner, const TournamentTO& tournament);

private:
    Ref<Label> prizePoolTextField, costTextField, headerTextField;
    Ref<Button> fueButton, continueButton;
    Ref<BaseCountdownTimer> timeToPlay;

    FIELDS(InvitationalSummaryModal, BaseViewComponent, prizePoolTextField, costTextField, headerTextField, fueButton, continueButton,
           timeToPlay)
};

// The page on which the player gets an entry code for an invitational tournament that anybody may enter. He types his e-mail address, and
// pays for the code with money or with an item, if it isn't free.
class InvitationalEmailGateModal : public BaseViewComponent {
public:
    static constexpr const char* POPUP_ID = "CIVT_Entry";

    static void RecordEntry(std::string_view button, std::string_view price = "0");

    void Populate(Ref<InvitationalNewUserModal> owner, const TournamentTO& tournament);

protected:
    void OnComponentReady() override;

private:
    std::string TypedEmail() const;
    bool IsRepeated() const;
    bool CanContinue() const;
    void EnableButtons();

    void OnAddressChanged();
    void OnAddressTyped();
    void OnMoneyClick();
    void OnItemClick();
    void OnFreeClick();
    void OnSkipClick();
    void GoToSplash();

    Ref<InvitationalNewUserModal> ownerView;
    Ptr<InvitationalCost> productCost, otherCost;

    Ref<InputField> emailInput, emailConfirmInput;
    Ref<Button> purchaseWithMoneyButton, purchaseWithGemsButton, continueWithoutPurchaseButton, skipButton, termsAndConditionsButton;
    Ref<Label> purchaseWithMoneyTextField;
    Ref<BaseStorageItemView> purchaseWithEconomyItemView;
    Ref<Toggle> termsToggle;
    Ref<Animator> validEmailTooltip, verifyEmailTooltip;

    FIELDS(InvitationalEmailGateModal, BaseViewComponent, emailInput, emailConfirmInput, purchaseWithMoneyButton, purchaseWithGemsButton,
           continueWithoutPurchaseButton, skipButton, termsAndConditionsButton, purchaseWithMoneyTextField, purchaseWithEconomyItemView,
           termsToggle, validEmailTooltip, verifyEmailTooltip)
};

}
