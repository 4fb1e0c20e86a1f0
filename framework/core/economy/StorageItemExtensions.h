#pragma once
#include "engine/core/List.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/economy/StorageItemSTO.h"

// Turns the reward records of a reply into items and amounts.
namespace Com::Velquor::Pelmont::StorageItemExtensions {

inline Ptr<BaseStorageItem> ToStorageItem(const StorageItemSTO& record, bool useLargestSprite = false) {
    return BaseStorageItem::FromStorageItemSTO(record, useLargestSprite);
}

Ptr<EconomyItemVO> FindEconomyItem(const IStorageItem& item);
// Adds up the amounts of each item. The items are in the order in which they first appear.
List<Ptr<StorageItemSTO>> Merge(const List<Ptr<StorageItemSTO>>& records);
Ptr<StorageItemSTO> Find(const List<Ptr<StorageItemSTO>>& records, std::string_view itemId);
std::int64_t FindAmountOrDefault(const List<Ptr<StorageItemSTO>>& records, std::string_view itemId);

}
