/*
 * Fills the two pages that come before the code form, and turns clicks on them into steps of the
 * owning window. The summary leads to the e-mail gate if the tournament is open for all, and
 * otherwise straight to the splash page. On the gate, a change to an address or to the terms
 * toggle recomputes which purchase buttons can be pressed. A purchase that succeeds ends in
 * GoToSplash, which keeps a valid address and moves the window on. The gate's Populate must run
 * before its click handlers, as it sets the owner and the costs that they read.
 */
#include "game/features/invitational/windows/entry/InvitationalEntryPages.h"

#include "engine/animation/Animator.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/invitational/InvitationalManager.h"
#include "game/features/invitational/windows/InvitationalTournamentViewHelpers.h"
#include "game/features/store/PurchaseFlow.h"
#include "game/features/store/StoreManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(InvitationalSummaryModal)
COMPONENT(InvitationalEmailGateModal)

namespace {

// The store's product that pays this cost. Null if there is no cost, or if the store has no such product.
Ptr<StoreProductVO> ProductOf(const Ptr<InvitationalCost>& cost) {
    return cost ? GameEngine::GetVO<StoreProductVO>(cost->CostValue) : nullptr;
}

bool CanPay(const InvitationalCost& cost) {
    // The storage must accept this kind of item, and the player must own at least the full price.
    // With a price of 50, an amount of 50 is enough and 49 is not.
    const StorageItemSTO price = *cost.ToStorageItem();
    const auto storage = GameEngine::GetService<IStorageManager>();
    return storage->CanStore(BaseStorageItem::FromStorageItemSTO(price)) &&
           storage->GetStoredAmount(price.StorageItemId) >= price.AmountToStore;
}

}

void InvitationalSummaryModal::Populate(const Ref<InvitationalNewUserModal>& owner, const TournamentTO& tournament) {
    using enum InvitationalNewUserModal::InvitationalViewEnum;
    const InvitationalConfig config = InvitationalManager::ConfigOf(tournament);
    prizePoolTextField->SetText(GetLocalizedString(config.RewardSummaryLocalizationKey));
    headerTextField->SetText(InvitationalTournamentViewHelpers::Title(tournament));
    const std::string cost = GetLocalizedString(config.CostSummaryLocalizationKey);
    const Ptr<StoreProductVO> product = ProductOf(config.FirstCost(true));
    // With a product, the localized text serves as a format string that takes the store's price.
    // Without one, it is shown as it stands.
    costTextField->SetText(product ? Format(cost, Store().PriceText(*product)) : cost);
    timeToPlay->Populate(tournament.Time().end);
    // The next page is chosen now and captured by value, so the click does not need the config
    // again.
    continueButton->SetOnClick({this, [owner, next = config.IsOpenForAll ? EmailGate : Splash] { owner->GoTo(next); }});
    fueButton->SetOnClick({owner.Get(), &InvitationalNewUserModal::Explain});
}

void InvitationalEmailGateModal::RecordEntry(std::string_view button, std::string_view price) {
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordCIVTEntry(POPUP_ID, button, price);
}

void InvitationalEmailGateModal::OnComponentReady() {
    using Gate = InvitationalEmailGateModal;
    purchaseWithMoneyButton->SetOnClick({this, &Gate::OnMoneyClick});
    purchaseWithGemsButton->SetOnClick({this, &Gate::OnItemClick});
    continueWithoutPurchaseButton->SetOnClick({this, &Gate::OnFreeClick});
    skipButton->SetOnClick({this, &Gate::OnSkipClick});
    termsAndConditionsButton->SetOnClick({this, [] { InvitationalTournamentViewHelpers::OpenTerms(); }});
    termsToggle->OnValueChanged().Add({this, &Gate::EnableButtons});
    // Both fields share the handlers, because an edit of either one can make the two addresses
    // match or differ.
    for (const Ref<InputField>& input : {emailInput, emailConfirmInput}) {
        input->OnValueChanged().Add({this, &Gate::OnAddressChanged});
        input->OnEndEdit().Add({this, &Gate::OnAddressTyped});
    }
    // A click on the item button only starts the purchase and does not move the window. This event
    // does that.
    GameEngine::AddEventListener(InvitationalEvent::OnCodePurchasedWithEconomyItem, {this, &Gate::GoToSplash});
}

void InvitationalEmailGateModal::Populate(Ref<InvitationalNewUserModal> owner, const TournamentTO& tournament) {
    ownerView = std::move(owner);
    productCost = InvitationalManager::ConfigOf(tournament).FirstCost(true);
    otherCost = InvitationalManager::ConfigOf(tournament).FirstCost(false);
    continueWithoutPurchaseButton->OwnerSceneObject().SetActive(!InvitationalManager::RequiresPayment(tournament));
    purchaseWithMoneyButton->OwnerSceneObject().SetActive(bool(productCost));
    purchaseWithGemsButton->OwnerSceneObject().SetActive(bool(otherCost));
    if (const Ptr<StoreProductVO> product = ProductOf(productCost)) purchaseWithMoneyTextField->SetText(Store().PriceText(*product));
    if (otherCost) purchaseWithEconomyItemView->Populate(BaseStorageItem::FromStorageItemSTO(*otherCost->ToStorageItem()));
    // The page can be filled more than once, so an address that the player has typed is kept. If
    // the first field is empty, both fields get the known address, which makes them match at once.
    if (TypedEmail().empty())
        for (const Ref<InputField>& input : {emailInput, emailConfirmInput}) input->SetText(InvitationalManager::KnownEmail());
    EnableButtons();
}

std::string InvitationalEmailGateModal::TypedEmail() const { return Text::Trim(emailInput->Text()); }

// Both sides are trimmed, so a stray space at the end of one field is no difference. Two empty
// fields match too, which is why CanContinue also checks that the address is valid.
bool InvitationalEmailGateModal::IsRepeated() const { return TypedEmail() == Text::Trim(emailConfirmInput->Text()); }

bool InvitationalEmailGateModal::CanContinue() const {
    return termsToggle->IsOn() && IsRepeated() && StringExtensions::ValidEmail(TypedEmail());
}

void InvitationalEmailGateModal::EnableButtons() {
    // The null check has to come first, as CanPay takes the cost by reference. Only this button
    // also depends on what the player owns.
    purchaseWithGemsButton->SetInteractable(otherCost && CanContinue() && CanPay(*otherCost));
    purchaseWithMoneyButton->SetInteractable(CanContinue());
    continueWithoutPurchaseButton->SetInteractable(CanContinue());
}

// While the player types, this only removes warnings whose cause he has corrected. It shows no new ones.
void InvitationalEmailGateModal::OnAddressChanged() {
    EnableButtons();
    if (StringExtensions::ValidEmail(TypedEmail())) validEmailTooltip->SetBool("IsVisible", false);
    if (IsRepeated()) verifyEmailTooltip->SetBool("IsVisible", false);
}

void InvitationalEmailGateModal::OnAddressTyped() {
    EnableButtons();
    const bool isValid = StringExtensions::ValidEmail(TypedEmail());
    // Keeps the address now, as the window closes if the player goes to the store for gems.
    if (isValid && IsRepeated()) InvitationalManager::KeepEmail(TypedEmail());
    validEmailTooltip->SetBool("IsVisible", !isValid);
    // The warning about a mismatch waits for a valid address and for some text in the second
    // field. A player who has filled in only the first field so far is not warned, and the two
    // warnings never show together.
    verifyEmailTooltip->SetBool("IsVisible", isValid && !Text::Trim(emailConfirmInput->Text()).empty() && !IsRepeated());
}

void InvitationalEmailGateModal::GoToSplash() {
    // The skip button leads here too, perhaps with an empty or half-typed address, so the address
    // is checked again before it is kept.
    if (StringExtensions::ValidEmail(TypedEmail())) InvitationalManager::KeepEmail(TypedEmail());
    using enum InvitationalNewUserModal::InvitationalViewEnum;
    // If the tournament has ended while the player paid, the window may show another page by now. That page stays open.
    if (ownerView->CurrentStep() == EmailGate) ownerView->GoTo(Splash);
}

void InvitationalEmailGateModal::OnMoneyClick() {
    const Ptr<StoreProductVO> product = ProductOf(productCost);
    if (!product) return;
    // Captures nothing and asks the manager at each call, so the check made when the flow ends
    // sees a code that has arrived since the click.
    const auto isAdmitted = [] { return Invitationals().IsInvitationalMember() || !Invitationals().KnownCode().empty(); };
    PurchaseFlow::Buy(product,
                      {.askIfDue = PurchaseFlow::OnceFetched({this, [isAdmitted] { return !isAdmitted(); }}),
                       .onSuccess = {this, [this] { GoToSplash(); }},
                       .onEnded = {this,
                                   [this, isAdmitted] {
                                       // The flow can end without reporting success although the
                                       // player has a code by now. If GoToSplash has already run,
                                       // this call finds the window past EmailGate and leaves its
                                       // page alone.
                                       if (isAdmitted()) GoToSplash();
                                   }}},
                      TypedEmail());
    // Records that the player chose to buy, whatever becomes of the purchase.
    RecordEntry("Buy", ToText(product->Price));
}

void InvitationalEmailGateModal::OnItemClick() {
    // The cost is not null here, as EnableButtons keeps the button disabled without one.
    Invitationals().PurchaseInvitationalCode(TypedEmail(), otherCost);
    RecordEntry("Gems", otherCost->CostValue);
}

void InvitationalEmailGateModal::OnFreeClick() {
    // A null cost stands for the free entry. The item button passes its cost in the same place.
    Invitationals().PurchaseInvitationalCode(TypedEmail(), nullptr);
    RecordEntry("Free");
}

void InvitationalEmailGateModal::OnSkipClick() {
    GoToSplash();
    RecordEntry("Skip");
}

}
