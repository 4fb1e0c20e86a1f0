#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/holiday/CatalogRecords.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor {
class Image;
}

namespace Com::Velquor::Pelmont {
class BaseStorageItemView;
}

namespace Com::Velquor::Corvane {

// One of the three boxes of a holiday event. It shows how much the player has of each item that it costs and, once opened, its contents.
class LootboxCatalogItemView : public BaseViewComponent {
public:
    void Populate(Ptr<CatalogItemsVO> item, Delegate<void()> onSelected, Delegate<void()> onRewardDisplayed);

    const Ptr<CatalogItemsVO>& CatalogItem() const { return catalogItem; }
    void SetSelected(bool isSelected);
    void SetInteractive(bool isInteractive);

    // A box has up to three costs, and `cost` is the index of one. Returns true if the player has enough for it, or if the box has no such
    // cost.
    bool CanAffordItem(int cost) const;
    bool CanAfford() const { return CanAffordItem(0) && CanAffordItem(1) && CanAffordItem(2); }
    // Whether the player has enough of at least one item that the box costs.
    bool CanAffordAny() const;

    void Award(const LootBoxRewardTO& reward);
    void ResetLootbox();

private:
    StorageItemSTO Cost(int cost) const;
    bool HasCost(int cost) const;
    void RefreshCurrencies();
    void StartAwardAnimation() { awardContainer->SetActive(true); }
    void OnRewardDisplayedAnimationEvent() { whenRewardDisplayed(); }

    Ptr<CatalogItemsVO> catalogItem;
    Delegate<void()> whenRewardDisplayed;

    List<Ref<BaseStorageItemView>> storageItems;
    Ref<Button> selectButton;
    Ref<SceneObject> awardContainer, vipContainer, econItemContainer, lootBoxOpenVFXParent;
    Ref<Label> coinsAwardedText, vipPointsAwardedText;
    Ref<Image> econItemIcon;
    Ref<Animator> lootBoxAnimator;
    std::string lootBoxOpenVFX;
    List<Ref<SceneObject>> visibleWhenSelected;

    OPTIONAL(lootBoxOpenVFXParent, visibleWhenSelected)
    CALLS(LootboxCatalogItemView, StartAwardAnimation, OnRewardDisplayedAnimationEvent)
    FIELDS(LootboxCatalogItemView, BaseViewComponent, storageItems, selectButton, awardContainer, vipContainer, econItemContainer,
           lootBoxOpenVFXParent, coinsAwardedText, vipPointsAwardedText, econItemIcon, lootBoxAnimator, lootBoxOpenVFX, visibleWhenSelected)
};

// A tooltip that explains the boxes of the holiday event, or shows how likely each reward is in the selected box.
class HolidayLootboxTooltip : public BaseTooltip {
public:
    void ToggleInstructions(const SceneObject& infoButton);
    void ToggleLootRate(const LootboxCatalogItemView& box);

private:
    void Show(bool hasRates, Vec2 tip);

    Ref<Label> chestLabel, coinsPercent, vipPointsPercent, scratcher1Percent;
    Ref<SceneObject> instructionsText, dropRateTransform, arrow;

    FIELDS(HolidayLootboxTooltip, BaseTooltip, chestLabel, coinsPercent, vipPointsPercent, scratcher1Percent, instructionsText,
           dropRateTransform, arrow)
};

}
