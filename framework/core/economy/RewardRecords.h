#pragma once
#include "engine/core/values/Saturate.h"
#include "framework/core/economy/StorageItemSTO.h"

namespace Com::Velquor::Pelmont {

// Adds to a list that has one record for each item, in the order of their first mention.
inline void AddReward(List<Ptr<StorageItemSTO>>& rewards, const StorageItemSTO& reward) {
    const auto known = rewards.Find([&](const Ptr<StorageItemSTO>& other) { return other->StorageItemId == reward.StorageItemId; });
    if (known) known->AmountToStore = Saturate::Add(known->AmountToStore, reward.AmountToStore);
    else rewards.Add(Create<StorageItemSTO>(reward));
}

}
