/*
 * Merges and searches reward records by item id, and finds the row of an item.
 */
#include "framework/core/economy/StorageItemExtensions.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/RewardRecords.h"

namespace Com::Velquor::Pelmont::StorageItemExtensions {

Ptr<EconomyItemVO> FindEconomyItem(const IStorageItem& item) { return GameEngine::GetVO<EconomyItemVO>(item.StorageItemId()); }

// The first record of an item is copied and later ones are added to the copy, so the input stays
// unchanged: Coins 5, Gems 2, Coins 3 give Coins 8, Gems 2.
List<Ptr<StorageItemSTO>> Merge(const List<Ptr<StorageItemSTO>>& records) {
    List<Ptr<StorageItemSTO>> merged;
    for (const Ptr<StorageItemSTO>& record : records) AddReward(merged, *record);
    return merged;
}

Ptr<StorageItemSTO> Find(const List<Ptr<StorageItemSTO>>& records, std::string_view itemId) {
    for (const Ptr<StorageItemSTO>& record : records) {
        if (record->StorageItemId == itemId) return record;
    }
    return nullptr;
}

// Takes the first match without adding up: Coins 5, Coins 3 give 5.
std::int64_t FindAmountOrDefault(const List<Ptr<StorageItemSTO>>& records, std::string_view itemId) {
    const Ptr<StorageItemSTO> record = Find(records, itemId);
    return record ? record->AmountToStore : 0;
}

}
