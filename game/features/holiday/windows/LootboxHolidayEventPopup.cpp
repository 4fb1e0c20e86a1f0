/*
 * Takes the player from choosing a box to claiming its contents. `Fill` connects the buttons and
 * views, and `Select` records the choice and shows what is lacking. Opening a box turns on claim
 * mode and sends the action; `OnPurchaseSuccess` then keeps the award in `unclaimed` until the
 * player claims it or the popup is destroyed. `OnOpeningOver` and the callback for a displayed
 * reward both read `unclaimed` to decide whether the normal controls come back.
 */
#include "game/features/holiday/windows/LootboxHolidayEventPopup.h"

#include "engine/ui/controls/Button.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

COMPONENT(LootboxHolidayEventPopup)

namespace {

constexpr HolidayRewardType Boxes[] = {HolidayRewardType::CatalogItem1, HolidayRewardType::CatalogItem2, HolidayRewardType::CatalogItem3};

}

void LootboxHolidayEventPopup::Fill(const JsonValue& additionalParams) {
    openButton->SetOnClick({this, &LootboxHolidayEventPopup::OnOpenLootbox});
    claimButton->SetOnClick({this, &LootboxHolidayEventPopup::OnClaimLootbox});
    if (infoButton) infoButton->SetOnClick({this, &LootboxHolidayEventPopup::OnInfoClicked});

    HolidayRewardType first = HolidayRewardType::None;
    for (const HolidayRewardType box : Boxes) {
        // The second delegate runs when a view has shown its reward. With an award in `unclaimed`,
        // it brings back the claim button that `OnOpenLootbox` hid.
        ViewOf(box)->Populate(HolidayEventsManager::GetCatalogItemForEvent(*EventVO, box), {this, [this, box] { Select(box); }},
                              {this, [this] { ToggleClaimMode(unclaimed.has_value()); }});
        // Without a matching parameter, `first` stays `None` and the popup opens with no box
        // selected.
        if (additionalParams[AUTO_SELECT_LOOTBOX] == JsonValue(NameOf(box))) first = box;
    }
    // Must follow the loop, because `Select` asks the views what the player can afford, and they
    // need their items for that.
    Select(first);
    lootboxTooltip->Populate({});
}

// Leaves the claim button alone, so contents that are still waiting can be claimed.
void LootboxHolidayEventPopup::Lock() {
    for (const Ref<Button>& button : {openButton, openCalendarButton, infoButton})
        if (button) button->SetInteractable(false);
    if (!unclaimed) closeButton->SetInteractable(true); // a box's contents must be claimed before the player can close the popup
    for (const Ref<LootboxCatalogItemView>& view : catalogItemViews) {
        view->SetInteractive(false);
        view->SetSelected(false);
    }
}

// An opened box may have contained VIP points. If the popup is closed before the player has claimed its contents, stores his new VIP status
// here.
void LootboxHolidayEventPopup::OnComponentDestroyed() {
    if (const auto award = std::exchange(unclaimed, {})) award->TakeVipStatus();
}

void LootboxHolidayEventPopup::OnInfoClicked() {
    if (const auto selected = ViewOf(selectedItem)) lootboxTooltip->ToggleLootRate(*selected);
    else lootboxTooltip->ToggleInstructions(infoButton->OwnerSceneObject());
}

void LootboxHolidayEventPopup::OnOpenLootbox() {
    const auto selected = ViewOf(selectedItem);
    if (!selected) return;
    ToggleClaimMode(true);
    claimButton->OwnerSceneObject().SetActive(false); // shown again when the box has opened
    // Only the view loses its highlight. `selectedItem` keeps its value, since `OnOpeningOver` and
    // `OnClaimLootbox` use it to find the box.
    selected->SetSelected(false);
    onHolidayEventAction(selectedItem);
}

void LootboxHolidayEventPopup::OnOpeningOver() {
    // With an award waiting, the popup stays in claim mode. Otherwise nothing was received, and
    // the player gets the controls and his selection back.
    if (unclaimed) return;
    ToggleClaimMode(false);
    Select(selectedItem);
}

void LootboxHolidayEventPopup::OnPurchaseSuccess(const HolidayAward& award) {
    // Stored before the view starts its award, so that the callback for the displayed reward finds
    // it.
    unclaimed = award;
    if (const auto view = ViewOf(award.type)) view->Award(*award.lootBox);
    else GameEngine::LogError("Unexpected HolidayRewardType. LootboxHolidayEventPopup only supports purchase success on CatalogItems");
}

void LootboxHolidayEventPopup::OnClaimLootbox() {
    // Emptying `unclaimed` first makes a second press do nothing, and keeps `OnComponentDestroyed`
    // from taking the VIP status again after `Close`.
    std::optional<HolidayAward> award = std::exchange(unclaimed, {});
    if (!award) return;
    award->TakeVipStatus();

    if (GameEngine::GetService<IScratchers>()->HasScratchers()) {
        const JsonValue sameBox = JsonValue::Object({{AUTO_SELECT_LOOTBOX, NameOf(selectedItem)}});
        // `reopen` runs after this popup has closed, so it captures copies of the lobby and the
        // parameters instead of `this`.
        const Ref<PlayerHomeView> lobby = OwnerHomeView;
        const auto reopen = [lobby, sameBox] { lobby->OpenWindow("HolidayEvent", sameBox); };
        Close();
        lobby->OpenWindow("Scratcher", {}, {lobby.Get(), reopen});
        return;
    }

    const auto selected = ViewOf(selectedItem);
    award->payout.Fly({}, &selected->OwnerSceneObject());
    selected->ResetLootbox();
    ToggleClaimMode(false);
    // Selects the same box again only if the player can pay for another one and the event still
    // runs. Otherwise `None` brings up the general hint.
    Select(selected->CanAfford() && !HasEventEnded() ? selectedItem : HolidayRewardType::None);
}

Ref<LootboxCatalogItemView> LootboxHolidayEventPopup::ViewOf(HolidayRewardType type) const {
    // Relies on the box types having consecutive values and the views being in the same order:
    // `CatalogItem1` gives index 0, the next one 1. For `None`, the callers expect null.
    return catalogItemViews.At(int(type) - int(HolidayRewardType::CatalogItem1));
}

void LootboxHolidayEventPopup::Select(HolidayRewardType type) {
    selectedItem = type;
    const auto selected = ViewOf(type);
    for (const HolidayRewardType box : Boxes) ViewOf(box)->SetSelected(box == type);
    openButton->SetInteractable(selected && selected->CanAfford());

    const Ref<SceneObject> help = HelpText();
    // If `help` is null, no text matches and all five are hidden.
    for (const Ref<SceneObject>& text : {noChestText, noKeyText, nothingCollectedText, anythingCollectedText, nothingForSelectedText})
        text->SetActive(text == help);
}

// The text that tells what the player lacks to open the selected box: a key, a box of that kind, or both. Null if he lacks nothing. If no
// box is selected, a general hint.
Ref<SceneObject> LootboxHolidayEventPopup::HelpText() const {
    const auto selected = ViewOf(selectedItem);
    if (!selected)
        return catalogItemViews.Any([](const auto& view) { return view->CanAffordAny(); }) ? anythingCollectedText : nothingCollectedText;
    // Cost 0 is the key and cost 1 the box itself. A player with the box but no key gets
    // `noKeyText`.
    const bool hasKey = selected->CanAffordItem(0), hasChest = selected->CanAffordItem(1);
    if (hasKey && hasChest) return {};
    return hasKey ? noChestText : hasChest ? noKeyText : nothingForSelectedText;
}

void LootboxHolidayEventPopup::ToggleClaimMode(bool isClaiming) {
    claimButton->SetInteractable(isClaiming);
    claimButton->OwnerSceneObject().SetActive(isClaiming);
    openButton->OwnerSceneObject().SetActive(!isClaiming);
    // Leaving claim mode enables the open button whatever the box costs, so `OnOpeningOver` and
    // `OnClaimLootbox` call `Select` afterwards to set it by what the player can afford.
    for (const Ref<Button>& button : {openButton, openCalendarButton, purchaseHolidayOfferButton, infoButton, closeButton})
        if (button) button->SetInteractable(!isClaiming);
    for (const Ref<LootboxCatalogItemView>& view : catalogItemViews) view->SetInteractive(!isClaiming);
    OnUpdate();
}

}
