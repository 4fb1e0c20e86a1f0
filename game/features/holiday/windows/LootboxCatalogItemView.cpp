#include "game/features/holiday/windows/LootboxCatalogItemView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/holiday/HolidayEventsManager.h"
#include "game/features/holiday/HolidaySettings.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(LootboxCatalogItemView)
COMPONENT(HolidayLootboxTooltip)

namespace {

constexpr float BoxAboveItsName = 115;
constexpr float FarthestCenter = 500; // how many canvas units a tooltip's centre may be from the window's, so that all of it stays inside

}

void LootboxCatalogItemView::Populate(Ptr<CatalogItemsVO> item, Delegate<void()> onSelected, Delegate<void()> onRewardDisplayed) {
    catalogItem = std::move(item);
    whenRewardDisplayed = std::move(onRewardDisplayed);
    selectButton->SetOnClick(std::move(onSelected));
    RefreshCurrencies();
    SetSelected(false);
}

void LootboxCatalogItemView::SetSelected(bool isSelected) {
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenSelected, isSelected);
}
void LootboxCatalogItemView::SetInteractive(bool isInteractive) { selectButton->SetInteractable(isInteractive); }

StorageItemSTO LootboxCatalogItemView::Cost(int cost) const { return CostsOf(*catalogItem)[cost]; }
bool LootboxCatalogItemView::HasCost(int cost) const { return !Cost(cost).StorageItemId.empty() && Cost(cost).AmountToStore != 0; }

bool LootboxCatalogItemView::CanAffordItem(int cost) const {
    return !HasCost(cost) || Holidays().Inventory().GetLootItemAmount(Cost(cost).StorageItemId) >= Cost(cost).AmountToStore;
}

bool LootboxCatalogItemView::CanAffordAny() const {
    return List<int>{0, 1, 2}.Any([this](int cost) { return HasCost(cost) && CanAffordItem(cost); });
}

void LootboxCatalogItemView::RefreshCurrencies() {
    for (int cost = 0; cost < storageItems.Count(); ++cost) {
        const std::string itemId = Cost(cost).StorageItemId;
        storageItems[cost]->ToggleVisibility(!itemId.empty());
        if (itemId.empty()) continue;
        const auto held = BaseStorageItem::FromStorageItemSTO({itemId, Holidays().Inventory().GetLootItemAmount(itemId)});
        storageItems[cost]->Populate(held, {}, {.addCommas = false, .shortNumbers = true});
    }
}

// Shows what was in the box. `reward.VIPStatus` already includes the VIP points that the player has won, and the status in `PlayerStats`
// doesn't, so the difference between them is shown.
void LootboxCatalogItemView::Award(const LootBoxRewardTO& reward) {
    RefreshCurrencies();
    coinsAwardedText->SetText(FormatCount(reward.CoinAmount(), {CountForm::Short}));

    const Ptr<VIPStatusTO> status = CorvaneEngine::PlayerStats()->VIPStatusTO();
    if (!reward.VIPStatus || reward.VIPStatus->PlayerId.empty()) {
        vipContainer->SetActive(false);
    } else if (const std::int64_t gain = reward.VIPStatus->CurrentVIPPoint - (status ? status->CurrentVIPPoint : 0); gain > 0) {
        vipPointsAwardedText->SetText(FormatCount(gain));
        vipContainer->SetActive(true);
    }

    const Ptr<ScratcherTO> card = reward.Scratchers.At(0);
    const auto cardItem = card ? GameEngine::GetService<IScratchers>()->GetScratcherEconomyItemVo(card->ScratcherTypeEnum()) : nullptr;
    econItemContainer->SetActive(bool(cardItem));
    if (cardItem) ImageExtension::LoadSprite(econItemIcon, cardItem->SpriteId);

    AudioUtils::StopAudioClip(GameSettings<HolidaySettings>().LootBoxResetSoundId());
    AudioUtils::PlayAudioClip(GameSettings<HolidaySettings>().LootBoxOpenSoundId());
    lootBoxAnimator->SetBool("IsOpen", true);
}

void LootboxCatalogItemView::ResetLootbox() {
    lootBoxAnimator->SetBool("IsOpen", false);
    if (!lootBoxOpenVFX.empty())
        if (const auto effect = GameEngine::AssetsManager()->InstantiateSceneObjectFromAvailableSources(lootBoxOpenVFX))
            effect->SetParentAndResetTransform(lootBoxOpenVFXParent);
    AudioUtils::PlayAudioClip(GameSettings<HolidaySettings>().LootBoxResetSoundId());
    awardContainer->SetActive(false);
}

// Shows the chances of coins, of VIP points and of a scratch card. A box contains nothing else.
void HolidayLootboxTooltip::ToggleLootRate(const LootboxCatalogItemView& box) {
    const CatalogItemsVO& catalogItem = *box.CatalogItem();
    float coins = 0, vipPoints = 0, scratchers = 0;
    for (const std::string& item : catalogItem.PossibleRewards()) {
        float& chance = item == GameSettings().RegularCurrencyId() ? coins : item == GameSettings().VipPointsId() ? vipPoints : scratchers;
        chance += catalogItem.GetPercentForEconItem(item);
    }
    chestLabel->SetText(Format(GetLocalizedString("HolidayLootBoxDropRates"), GetLocalizedString(catalogItem.Title)));
    coinsPercent->SetText(Format("{0:P}", coins));
    vipPointsPercent->SetText(Format("{0:P}", vipPoints));
    scratcher1Percent->SetText(Format("{0:P}", scratchers));
    Show(true, box.OwnerSceneObject().LocalPosition() - Vec2{0, BoxAboveItsName});
}

void HolidayLootboxTooltip::ToggleInstructions(const SceneObject& infoButton) {
    Show(false, infoButton.LocalPosition() + Vec2{0, infoButton.Height() / 2});
}

void HolidayLootboxTooltip::Show(bool hasRates, Vec2 tip) {
    const float center = std::clamp(tip.x, -FarthestCenter, FarthestCenter);
    OwnerSceneObject().SetLocalPosition({center, tip.y});
    arrow->SetAnchoredPosition({tip.x - center, arrow->AnchoredPosition().y});
    instructionsText->SetActive(!hasRates);
    dropRateTransform->SetActive(hasRates);
    ToggleTooltip(true);
}

}
