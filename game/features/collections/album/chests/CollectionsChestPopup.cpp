#include "game/features/collections/album/chests/CollectionsChestPopup.h"

#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "game/features/collections/CollectionsManager.h"
#include "game/features/collections/album/CollectionsView.h"

namespace Com::Velquor::Corvane {

COMPONENT(CollectionsChestTooltip)
COMPONENT(CollectionsChestButton)
COMPONENT(CollectionsChestPopup)

double CollectionsChestTooltip::HypergeometricDistribution(int populationSize, int successesInPopulation, int numDraws, int numSuccesses) {
    const auto combination = [](int totalNumber, int numberChoosing) {
        long double ways = numberChoosing >= 0 && numberChoosing <= totalNumber;
        for (int i = 1; ways > 0 && i <= numberChoosing; ++i) ways = ways * (totalNumber - numberChoosing + i) / i;
        return ways;
    };
    if (const long double total = combination(populationSize, numDraws); total > 0)
        return double(combination(successesInPopulation, numSuccesses) / total *
                      combination(populationSize - successesInPopulation, numDraws - numSuccesses));
    GameEngine::LogError("Unable to determine HypergeometricDistribution. Somehow total became 0.");
    return 0;
}

void CollectionsChestTooltip::ToggleLootRate(const ChestPayoutVO& payout) {
    for (int i = 0; i < dropRatesPercentageTextField.Count(); ++i) {
        const double share = i < CollectionCardVO::Rarities ? payout.RarityPercentages()[i] : 0;
        dropRatesPercentageTextField[i]->SetText(Format("{0:0.00}%", share * 100));
    }
    const std::string title = GetLocalizedString(GameEngine::GetVO<EconomyItemVO>(payout.Chest)->Title);
    chestLabel->SetText(Format(GetLocalizedString("CollectionsLootBoxDropRates"), title));
    ShowRates(true);
}

void CollectionsChestTooltip::ShowRates(bool areShown) {
    instructionsText->OwnerSceneObject().SetActive(!areShown);
    dropRateTransform->SetActive(areShown);
    ToggleTooltip(true);
}

void CollectionsChestButton::Populate(Ptr<BaseStorageItem> chest, const Ptr<Template>& templateView, Delegate<void()> whenSelected) {
    storageItem = std::move(chest);
    onSelected = std::move(whenSelected);
    baseStorageItemViewParent->RemoveAllChildren();
    const bool hasAny = storageItem->AmountToStore() > 0;
    templateView->Instantiate<BaseStorageItemView>(baseStorageItemViewParent)->Populate(storageItem, {}, {.imageAlpha = hasAny ? 1 : 0.4f});
    selectionButton->OnClick().Add({this, &CollectionsChestButton::OnChestSelected});
    selectionButton->SetInteractable(hasAny);
}

void CollectionsChestButton::SetSelected(bool isSelected) {
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenSelected, isSelected);
}

void CollectionsChestButton::OnChestClaimed() { selectionButton->SetInteractable(false); }

Ptr<ChestPayoutVO> CollectionsChestButton::ChestPayout() const {
    return GameEngine::GetVOList<ChestPayoutVO>().Find([this](const auto& row) { return row->Chest == storageItem->StorageItemId(); });
}

void CollectionsChestPopup::Populate(Ref<CollectionsView> album) {
    ownerView = std::move(album);
    ResetSelectedChest();
    claimButton->OnClick().Add({this, &CollectionsChestPopup::OnClaimClicked});
    closeButton->OnClick().Add({this, &CollectionsChestPopup::OnCloseClicked});
    infoButton->OnClick().Add({this, &CollectionsChestPopup::OnInfoClicked});
    tooltip->Populate("");
}

void CollectionsChestPopup::ResetSelectedChest() {
    const List<Ptr<BaseStorageItem>> chests = ownerView->SelectedSeason()->GetOrderedChestsStorageItemsForSeason();
    Ref<CollectionsChestButton> best;
    for (int i = 0; i < chestButtons.Count(); ++i) {
        const Ref<CollectionsChestButton> button = chestButtons[i];
        button->ToggleVisibility(chests.HasIndex(i));
        if (!chests.HasIndex(i)) continue;
        button->Populate(chests[i], chestViewTemplate, {this, [this, button] { SetSelectedChest(button); }});
        if (chests[i]->AmountToStore() > 0) best = button;
    }
    SetSelectedChest(best);
    closeButton->SetInteractable(true);
}

void CollectionsChestPopup::RefreshCounts() {
    if (!IsVisible() || !closeButton->Interactable()) return;
    const Ref<CollectionsChestButton> chosen = selectedChest;
    ResetSelectedChest();
    if (chosen) SetSelectedChest(chosen);
}

void CollectionsChestPopup::SetSelectedChest(Ref<CollectionsChestButton> chest) {
    selectedChest = std::move(chest);
    for (const Ref<CollectionsChestButton>& button : chestButtons) button->SetSelected(button == selectedChest);
    claimButton->SetInteractable(bool(selectedChest));
}

void CollectionsChestPopup::OnInfoClicked() {
    if (const Ptr<ChestPayoutVO> payout = selectedChest ? selectedChest->ChestPayout() : nullptr) tooltip->ToggleLootRate(*payout);
    else tooltip->ToggleInstructions();
}

void CollectionsChestPopup::OnClaimClicked() {
    claimButton->SetInteractable(false);
    closeButton->SetInteractable(false);
    for (const Ref<CollectionsChestButton>& button : chestButtons) button->OnChestClaimed();
    CollectionsManager::Current()->OpenChest(ownerView->SelectedSeason(), selectedChest->StorageItem()->StorageItemId(),
                                             {this, &CollectionsChestPopup::ResetSelectedChest});
}

void CollectionsChestPopup::OnCloseClicked() {
    SetSelectedChest({});
    ownerView->CloseClaimChestPopup();
    ownerView->Refresh(); // updates the album's numbers, which stayed as they were while this popup was open
}

}
