#include "framework/core/economy/StorageItemUtils.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/economy/StorageItemExtensions.h"

namespace Com::Velquor::Pelmont::StorageItemUtils {

namespace {

void StoreAndFly(const List<Ptr<StorageItemSTO>>& rewards, const std::string& coinsId) {
    const Ref<IStorageManager> storage = GameEngine::GetService<IStorageManager>();
    const Ref<IRewardCoinCounter> counter = GameEngine::FindService<IRewardCoinCounter>();
    std::int64_t coinsToFly = 0;
    for (const Ptr<StorageItemSTO>& reward : rewards) {
        const Ptr<IStorageItem> item = StorageItemExtensions::ToStorageItem(*reward);
        if (item->StorageItemId() == coinsId) coinsToFly = item->AmountToStore();
        if (!storage->CanStore(item)) continue;
        // Lets the item fly before it is stored, so that its counter can wait for the item before it shows the new amount.
        if (counter && item->StorageItemId() != coinsId) counter->FlyItem(*reward);
        storage->Store(item);
    }

    if (counter && coinsToFly > 0) counter->FlyCoins(coinsToFly);
}

}

std::int64_t SumOfRewards(const List<Ptr<StorageItemSTO>>& rewards, std::string_view itemId) {
    std::int64_t sum = 0;
    for (const Ptr<StorageItemSTO>& reward : rewards) {
        if (reward->StorageItemId == itemId) sum = Saturate::Add(sum, reward->AmountToStore);
    }
    return sum;
}

ProcessedRewards ProcessRewards(const List<Ptr<StorageItemSTO>>& rewards, const List<std::string>& scratcherTypes) {
    const std::string coinsId = Settings::Text("RegularCurrencyId");
    StoreAndFly(rewards, coinsId);

    ProcessedRewards result{.coins = SumOfRewards(rewards, coinsId),
                            .gems = SumOfRewards(rewards, Settings::Text("PremiumCurrencyId")),
                            .vipPoints = SumOfRewards(rewards, Settings::TextOr("VipPointsId", "VIPPoints"))};
    for (const char* key : {"CollectionChestCurrencyIds", "MiniCollectionChestCurrencyIds"}) {
        for (const std::string& chestId : Settings::Texts(key)) {
            if (const Ptr<StorageItemSTO> chest = StorageItemExtensions::Find(rewards, chestId))
                result.chests.Set(chestId, chest->AmountToStore);
        }
    }
    for (const std::string& type : scratcherTypes) ++result.scratchers.Ensure(type);
    return result;
}

}
