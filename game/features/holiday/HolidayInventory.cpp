#include "game/features/holiday/HolidayInventory.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/holiday/HolidaySettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

std::int64_t HeldOfMainCost(const CatalogItemsVO& item) {
    return GameEngine::GetService<IStorageManager>()->GetStoredAmount(item.Cost1Item);
}

void AnnounceChange(const std::string& itemId, std::int64_t previous, std::int64_t now) {
    GameEngine::Dispatch<HolidayEventsGameEvent>(GameEngine::GetVO<EconomyItemVO>(itemId), previous, now);
}

}

HolidayEventsGameEvent::HolidayEventsGameEvent(Ptr<Pelmont::EconomyItemVO> item, std::int64_t previous, std::int64_t now)
    : BaseGameEvent(HolidayEvents::OnHolidayEventCurrencyUpdated), EconomyItemVO(std::move(item)), PreviousCurrency(previous),
      NewCurrency(now) {}

HolidayEventsGameEvent::HolidayEventsGameEvent(Ptr<Backend::LootBoxRewardTO> reward)
    : BaseGameEvent(HolidayEvents::OnHolidayLootboxAwarded), LootBoxRewardTO(std::move(reward)) {}

HolidayEventsGameEvent::HolidayEventsGameEvent(Ptr<Backend::CalendarRewardsVO> day, Payout payout)
    : BaseGameEvent(HolidayEvents::OnHolidayCalendarAwarded), CalendarRewardsVO(std::move(day)), payout(std::move(payout)) {}

HolidayInventory::HolidayInventory() {
    for (const Ptr<EconomyItemVO>& item : GameSettings<HolidaySettings>().HolidayFloatingTextEconItems())
        if (item) pendingFloatingTexts.Set(item->Id, 0);
}

void HolidayInventory::SetHolidayEventCurrency(std::int64_t value) {
    const std::int64_t previous = std::exchange(points, value);
    if (previous != value && previous != NotFetched) AnnounceChange(GameSettings().HolidayEventPointsId(), previous, value);
}

void HolidayInventory::SetLootItems(const List<Ptr<LootBoxItemTO>>& items) {
    lootItems.emplace();
    for (const Ptr<LootBoxItemTO>& item : items)
        if (item && !lootItems->Contains(item->ItemName)) lootItems->Set(item->ItemName, item->Count);
}

std::int64_t HolidayInventory::GetLootItemAmount(std::string_view itemType) const {
    if (lootItems) return lootItems->Get(itemType);
    GameEngine::LogError("Loot items has not been set yet, please ensure that HolidayEventsManager.RequestGetOwnedLootBoxesAndKeys has "
                         "been called before requesting this");
    return 0;
}

List<CatalogPurchase> HolidayInventory::CreateMaxPurchaseDictionary(const HolidayEventsVO& event) const {
    Dictionary<std::string, CatalogPurchase> best; // the key is the item with which the player pays
    for (const Ptr<CatalogItemsVO>& item : GameEngine::GetVOList<CatalogItemsVO>()) {
        if (item->GroupId != event.Id || !CanPurchase(*item)) continue;
        const std::int64_t count = NumberCanPurchase(*item);
        const CatalogPurchase* rival = best.Find(item->Cost1Item);
        if (count >= 1 && (!rival || rival->item->GetMaxCoinReward() < item->GetMaxCoinReward())) best.Set(item->Cost1Item, {item, count});
    }
    return best.Values();
}

bool HolidayInventory::CanPurchase(const CatalogItemsVO& item) const { return HeldOfMainCost(item) >= item.Cost1MinQuantity; }

// How many of the item the player can buy at once. If `Cost1RoundDownTo` is 9 or 99, this is rounded down to a number that ends in it.
std::int64_t HolidayInventory::NumberCanPurchase(const CatalogItemsVO& item) const {
    const std::int64_t step = item.Cost1RoundDownTo;
    std::int64_t count = item.Cost1Amount == 0 ? 0 : HeldOfMainCost(item) / item.Cost1Amount;
    if (count < step) return 0;
    if (step > 1) count -= (count - step) % (step + 1);
    return std::min(count, item.Cost1MaxQuantity);
}

void HolidayInventory::DeductCosts(const List<CatalogPurchase>& purchases) {
    if (!lootItems) return;
    for (const auto& [item, count] : purchases)
        for (const StorageItemSTO& cost : CostsOf(*item))
            if (std::int64_t* held = lootItems->Find(cost.StorageItemId)) *held -= count * cost.AmountToStore;
}

Ptr<IStorageItem> HolidayInventory::GetNextFloatingText() {
    for (auto& [itemId, amount] : pendingFloatingTexts)
        if (amount != 0) return BaseStorageItem::FromStorageItemSTO({itemId, std::exchange(amount, 0)});
    return nullptr;
}

List<std::string> HolidayInventory::SupportedItems() const {
    List<std::string> ids{GameSettings().HolidayEventPointsId()};
    for (const char* setting : LootItemSettings) ids.Add(Settings::TextOr(setting, ""));
    return ids;
}

std::int64_t HolidayInventory::CurrentStoredAmount(std::string_view itemId) const {
    return itemId == GameSettings().HolidayEventPointsId() ? std::max<std::int64_t>(points, 0) : GetLootItemAmount(itemId);
}

// Adds to what the player has of a holiday item. The lobby's holiday button then lets the new amount float up as a text.
void HolidayInventory::AddToStorage(const std::string& itemId, std::int64_t amount) {
    if (std::int64_t* pending = pendingFloatingTexts.Find(itemId)) *pending += amount;
    if (itemId == GameSettings().HolidayEventPointsId()) SetHolidayEventCurrency(points + amount);
    else StoreLootItems(itemId, amount);
}

void HolidayInventory::StoreLootItems(const std::string& itemId, std::int64_t amount) {
    if (!lootItems) lootItems.emplace();
    const std::int64_t previous = lootItems->Get(itemId);
    lootItems->Set(itemId, previous + amount);
    AnnounceChange(itemId, previous, previous + amount);
}

}
