#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// The balance on screen, registered while there is one that won coins can fly to.
class IRewardCoinCounter : public virtual IGameService {
public:
    // Called in the frame in which the coins are stored.
    virtual void FlyCoins(std::int64_t amount) = 0;
    // Shows that an item other than coins was won, and where it has gone.
    virtual void FlyItem(const StorageItemSTO&) {}
};

// What a claim brought, for the view that celebrates it.
struct ProcessedRewards {
    std::int64_t coins = 0;
    std::int64_t gems = 0;
    std::int64_t vipPoints = 0;
    Dictionary<std::string, std::int64_t> chests;
    Dictionary<std::string, int> scratchers;
};

namespace StorageItemUtils {

std::int64_t SumOfRewards(const List<Ptr<StorageItemSTO>>& rewards, std::string_view itemId);

// Stores the rewards of a claim and lets their coins fly to the balance. An item that no storage takes is skipped, but still counted.
// `scratcherTypes` has one entry for each scratch card won.
ProcessedRewards ProcessRewards(const List<Ptr<StorageItemSTO>>& rewards, const List<std::string>& scratcherTypes = {});

}

}
