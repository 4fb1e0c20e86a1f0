#pragma once
#include "framework/core/economy/StorageItemSTO.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor::Corvane {

// Rewards on their way to the player. They are his once they are stored, but the counters of coins and gems leave them out until they fly,
// or until the last copy of the payout is gone:
//
//     Payout payout(claim->Rewards);
//     …                                  // celebrate for as long as you like
//     payout.Fly({this, &View::GoOn});
class Payout {
public:
    explicit Payout(const List<Ptr<StorageItemSTO>>& rewards = {});

    // False for an item that no storage takes.
    bool Store(const std::string& itemId, std::int64_t amount);
    // What was stored, in its order.
    const List<Ptr<StorageItemSTO>>& Rewards() const { return stored; }
    std::int64_t Coins() const;

    // Other items fly to their `RewardPlace`. `onLanded` comes at once when nothing flies, and is let go when a loading screen cuts the
    // flight short.
    // They burst from `origin`, else from where the player has just pressed.
    void Fly(Delegate<void()> onLanded = {}, const Ref<SceneObject>& origin = {});

private:
    Ptr<Withheld> coins, gems;
    List<Ptr<StorageItemSTO>> stored;
};

}
