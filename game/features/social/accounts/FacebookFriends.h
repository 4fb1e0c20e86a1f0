#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Routine.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

// Loads the player's friends. The social network knows only their accounts. The backend tells which players they are, and adds the members
// of his clan.
class FacebookFriends : public Object, public IFriends {
public:
    std::int64_t FacebookIdOf(std::string_view playerId) const override;
    bool HasFriendsPermission() const override;
    void ReaskForPermissions(Delegate<void(bool)> onDone) override;
    // Only one request runs at a time: a second call replaces the first, whose `onDone` is then never called.
    void GetFriendsInfo(Delegate<void(bool)> onDone) override;
    List<Ptr<FriendInfo>> Friends() const override { return friendInfo.Values(); }
    void Destroy() override {}

private:
    Routine Load(Delegate<void(bool)> onDone);
    void Take(const GetFriendsInfoServiceResponse& reply);

    Dictionary<std::string, Ptr<FriendInfo>> friendInfo; // the key is the player's id
    Running pendingLoad;
};

}
