#pragma once
#include "game/features/collections/CardCollectionSeason.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

class CollectionsView;

// Explains chests, or gives the odds of one kind.
class CollectionsChestTooltip : public BaseTooltip {
public:
    // The chance of exactly that many successes in so many draws without putting back.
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

// One kind of chest, with how many the player has.
class CollectionsChestButton : public BaseViewComponent {
public:
    void Populate(Ptr<BaseStorageItem> chest, const Ptr<Template>& templateView, Delegate<void()> onSelected);
    void SetSelected(bool isSelected);
    void OnChestClaimed();
    const Ptr<BaseStorageItem>& StorageItem() const { return storageItem; }
    // Empty for a kind without a row.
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

// Where the player chooses the chest to open.
class CollectionsChestPopup : public BaseViewComponent {
public:
    void Populate(Ref<CollectionsView> album);
    // Shows the counts anew, and chooses the best kind that the player has.
    void ResetSelectedChest();
    // Shows the counts anew and keeps the chosen kind, unless a chest is being opened. The store, which opens over this, sells more.
    void RefreshCounts();
    const Ref<CollectionsChestButton>& SelectedChest() const { return selectedChest; }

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
