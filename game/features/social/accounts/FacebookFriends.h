#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Routine.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

// Asks the social network for the player's friends, and the backend for the players behind them and for his clan mates.
class FacebookFriends : public Object, public IFriends {
public:
    std::int64_t FacebookIdOf(std::string_view playerId) const override;
    bool HasFriendsPermission() const override;
    void ReaskForPermissions(Delegate<void(bool)> onDone) override;
    // A later request takes the place of the earlier one.
    void GetFriendsInfo(Delegate<void(bool)> onDone) override;
    List<Ptr<FriendInfo>> Friends() const override { return friendInfo.Values(); }
    void Destroy() override {}

private:
    Routine Load(Delegate<void(bool)> onDone);
    void Take(const GetFriendsInfoServiceResponse& reply);

    Dictionary<std::string, Ptr<FriendInfo>> friendInfo; // by player id
    Running pendingLoad;
};

}
