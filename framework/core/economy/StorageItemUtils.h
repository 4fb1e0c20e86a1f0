#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// The balance that the player sees. It is registered as a service only while one is on screen, so that won coins can fly to it.
class IRewardCoinCounter : public virtual IGameService {
public:
    // Lets coins fly to the balance. Called in the frame in which they are stored.
    virtual void FlyCoins(std::int64_t amount) = 0;
    // Shows that an item other than coins was won, and where it has gone.
    virtual void FlyItem(const StorageItemSTO&) {}
};

// What the player got when he collected rewards, for the view that celebrates it.
struct ProcessedRewards {
    std::int64_t coins = 0;
    std::int64_t gems = 0;
    std::int64_t vipPoints = 0;
    Dictionary<std::string, std::int64_t> chests;
    Dictionary<std::string, int> scratchers;
};

namespace StorageItemUtils {

std::int64_t SumOfRewards(const List<Ptr<StorageItemSTO>>& rewards, std::string_view itemId);

// Gives the rewards to the player, and lets their coins fly to his balance. Returns what he has got, for a view that celebrates it.
// `scratcherTypes` has one entry for each scratch card won.
ProcessedRewards ProcessRewards(const List<Ptr<StorageItemSTO>>& rewards, const List<std::string>& scratcherTypes = {});

}

}
