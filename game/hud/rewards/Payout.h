#pragma once
#include "framework/core/economy/StorageItemSTO.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor::Corvane {

// Stores rewards for the player, but doesn't let the counters of coins and gems show them yet. They do when `Fly` is called, or when the
// last copy of the payout is destroyed:
//
//     Payout payout(claim->Rewards);
//     …                                  // celebrate for as long as you like
//     payout.Fly({this, &View::GoOn});
class Payout {
public:
    explicit Payout(const List<Ptr<StorageItemSTO>>& rewards = {});

    // Adds the item to the player's own. Returns false if no storage accepts it.
    bool Store(const std::string& itemId, std::int64_t amount);
    const List<Ptr<StorageItemSTO>>& Rewards() const { return stored; }
    std::int64_t Coins() const;

    // Lets coins and gems fly to their counters, and other items to their `RewardPlace`. They start at `origin`, or else where the player
    // has just pressed. If nothing flies, `onLanded` is called at once; if a loading screen ends the flight, never.
    void Fly(Delegate<void()> onLanded = {}, const Ref<SceneObject>& origin = {});

private:
    Ptr<Withheld> coins, gems;
    List<Ptr<StorageItemSTO>> stored;
};

}
