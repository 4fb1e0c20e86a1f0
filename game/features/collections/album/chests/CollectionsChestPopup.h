#pragma once
#include "game/features/collections/CardCollectionSeason.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

class CollectionsView;

// A tooltip that explains the album's chests, which contain cards, or shows how likely cards of each rarity are in one kind of
// chest.
class CollectionsChestTooltip : public BaseTooltip {
public:
    // The probability of exactly `numSuccesses` successes in `numDraws` draws, if nothing that was drawn is put back.
    static double HypergeometricDistribution(int populationSize, int successesInPopulation, int numDraws, int numSuccesses);

    void ToggleInstructions() { ShowRates(false); }
    void ToggleLootRate(const ChestPayoutVO& payout);

private:
    void ShowRates(bool areShown);

    Ref<Label> chestLabel, instructionsText;
    Ref<SceneObject> dropRateTransform;
    List<Ref<Label>> dropRatesPercentageTextField;

    FIELDS(CollectionsChestTooltip, BaseTooltip, chestLabel, instructionsText, dropRateTransform, dropRatesPercentageTextField)
};

// Selects a kind of chest, and shows how many of it the player has.
class CollectionsChestButton : public BaseViewComponent {
public:
    void Populate(Ptr<BaseStorageItem> chest, const Ptr<Template>& templateView, Delegate<void()> onSelected);
    void SetSelected(bool isSelected);
    void OnChestClaimed();
    const Ptr<BaseStorageItem>& StorageItem() const { return storageItem; }
    // Returns what chests of this kind can contain, or null if the configuration doesn't say so.
    Ptr<ChestPayoutVO> ChestPayout() const;

private:
    void OnChestSelected() { onSelected(); }

    Ptr<BaseStorageItem> storageItem;
    Delegate<void()> onSelected;

    Ref<SceneObject> baseStorageItemViewParent;
    Ref<Button> selectionButton;
    List<Ref<SceneObject>> visibleWhenSelected;

    OPTIONAL(visibleWhenSelected)
    FIELDS(CollectionsChestButton, BaseViewComponent, baseStorageItemViewParent, selectionButton, visibleWhenSelected)
};

// The popup in which the player chooses a chest to open.
class CollectionsChestPopup : public BaseViewComponent {
public:
    void Populate(Ref<CollectionsView> album);
    // Updates the numbers of chests, and selects the best chest that the player has.
    void ResetSelectedChest();
    // Updates the numbers of chests, which change if the player buys chests in the store on top of this popup. The selected kind stays
    // selected. Does nothing while a chest is being opened, as the update would enable the buttons.
    void RefreshCounts();

private:
    void SetSelectedChest(Ref<CollectionsChestButton> chest);
    void OnInfoClicked();
    void OnClaimClicked();
    void OnCloseClicked();

    Ref<CollectionsView> ownerView;
    Ref<CollectionsChestButton> selectedChest;

    Ref<Button> closeButton, infoButton, claimButton;
    Ptr<Template> chestViewTemplate;
    List<Ref<CollectionsChestButton>> chestButtons;
    Ref<CollectionsChestTooltip> tooltip;

    FIELDS(CollectionsChestPopup, BaseViewComponent, closeButton, infoButton, claimButton, chestViewTemplate, chestButtons, tooltip)
};

}
