/*
 * Sums up the prepared booking and sends it off once the player accepts the terms. `Populate`
 * copies the guest, the dates and the cost from the manager into the labels, so the earlier pages
 * must have filled these in, with at least one day selected. The toggle then controls the purchase
 * button, whose click asks the manager for a room or a buffet.
 */
#include "game/features/loyalty/booking/LoyaltyRewardsConfirmationView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/loyalty/LoyaltyRewardsManager.h"
#include "game/features/loyalty/LoyaltySettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(LoyaltyRewardsConfirmationView)

void LoyaltyRewardsConfirmationView::Populate(const Ptr<LoyaltyRewardsTileVO>& tile) {
    currentTileVo = tile;
    const Ref<LoyaltyRewardsManager> manager = LoyaltyRewardsManager::Get();
    const LoyaltyGuest& guest = manager->guest;
    nameText->SetText(guest.firstName + " " + guest.lastName);
    emailText->SetText(guest.email);
    phoneText->SetText(guest.phone);
    // These labels must not interpret tags, as the player has typed their texts.
    addressText->SetText(guest.address + "\n" + guest.city + (guest.state.empty() ? "" : ", " + guest.state) + "\n" + guest.zip);

    const bool isBuffet = tile->IsBuffet();
    const std::string item = GetLocalizedString(tile->TileTitleKey);
    // A buffet's title is preceded by that of its resort; a room's title stands alone.
    itemText->SetText(isBuffet ? GetLocalizedString(tile->LocationTitleKey) + " " + item : item);
    costText->SetText(FormatCount(manager->cost.TotalFinalCost));
    resortFeeText->SetText(Format(GetLocalizedString("LoyaltyRewardsResortFee"), GameSettings<LoyaltySettings>().LoyaltyResortFee()));
    resortFeeText->OwnerSceneObject().SetActive(manager->cost.HasResortFee());
    checkInText->SetText(GetLocalizedString(isBuffet ? "LoyaltyRewardsValidOn" : "LoyaltyRewardsCheckIn"));
    checkInDateText->SetText(manager->FirstSelectedDate().ToLongDateString());
    // Filled in for a buffet too, though a buffet has no check-out: the parts in
    // `checkOutTransforms` are hidden for it below.
    checkOutDateText->SetText(manager->CheckOutDate().ToLongDateString());
    numberOfBuffetsText->SetText(Format(GetLocalizedString("LoyaltyRewardsBuffetConfirmCount"), manager->numberOfBuffets));
    agreeText->SetText(GetLocalizedString(isBuffet ? "LoyaltyRewardsAgreeNoFee" : "LoyaltyRewardsAgree"));
    for (const Ref<SceneObject>& part : checkOutTransforms) part->SetActive(!isBuffet);
    for (const Ref<SceneObject>& part : buffetTransforms) part->SetActive(isBuffet);

    termsButton->OnClick().Add({this, [] { LoyaltyRewardsManagerEvent::Send(LoyaltyRewardsManagerEvent::OnTermsButtonClick); }});
    termsToggle->OnValueChanged().Add({this, &LoyaltyRewardsConfirmationView::OnTermsToggled});
    purchaseButton->OnClick().Add({this, &LoyaltyRewardsConfirmationView::OnPurchaseButtonClick});
    // The button starts disabled, and only a change of the toggle to on enables it.
    purchaseButton->SetInteractable(false);
}

void LoyaltyRewardsConfirmationView::OnTermsToggled(bool isOn) {
    AudioUtils::PlayButtonSound();
    // Withdrawing the consent disables the purchase again.
    purchaseButton->SetInteractable(isOn);
}

void LoyaltyRewardsConfirmationView::OnPurchaseButtonClick() {
    const Ref<LoyaltyRewardsManager> manager = LoyaltyRewardsManager::Get();
    // The number of diners decides, not the tile: 0 books the room of the stored tile, while 1 or
    // 2 books a buffet, for which the manager is given no tile.
    if (manager->numberOfBuffets < 1) manager->RequestBooking(currentTileVo);
    else manager->RequestBuffetBooking();
}

}
