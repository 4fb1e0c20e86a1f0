#pragma once
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/economy/StorageItemSTO.h"

namespace Com::Velquor::Pelmont {

// Reads rewards from a text such as "Coins~5000&Gems~2", as rows and settings have it.
inline List<Ptr<StorageItemSTO>> ParseRewards(std::string_view rewards) {
    List<Ptr<StorageItemSTO>> items;
    for (const std::string& entry : Text::Split(rewards, '&', Text::Empties::Drop)) {
        const List<std::string> halves = Text::Split(entry, '~');
        items.Add(Create<StorageItemSTO>(StorageItemSTO{Text::Trim(halves.First()), Parse::Long(halves.At(1)).value_or(0)}));
    }
    return items;
}

// Adds the reward's amount to the record of the same item, or a new record if there is none.
inline void AddReward(List<Ptr<StorageItemSTO>>& rewards, const StorageItemSTO& reward) {
    const auto known = rewards.Find([&](const Ptr<StorageItemSTO>& other) { return other->StorageItemId == reward.StorageItemId; });
    if (known) known->AmountToStore = Saturate::Add(known->AmountToStore, reward.AmountToStore);
    else rewards.Add(Create<StorageItemSTO>(reward));
}

}
