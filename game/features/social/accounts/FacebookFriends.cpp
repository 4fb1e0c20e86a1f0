#include "game/features/social/accounts/FacebookFriends.h"

#include "engine/core/text/Parse.h"
#include "game/CorvaneEngine.h"
#include "game/features/gifts/GiftServices.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/social/accounts/FacebookManager.h"
#include "game/features/social/accounts/GraphRecords.h"

namespace Com::Velquor::Corvane {

std::int64_t FacebookFriends::FacebookIdOf(std::string_view playerId) const {
    const Ptr<FriendInfo> known = friendInfo.Get(std::string(playerId));
    return known ? Parse::Long(known->FacebookId).value_or(0) : 0;
}

bool FacebookFriends::HasFriendsPermission() const {
    const auto& token = GameEngine::GetService<ISocialNetwork>()->CurrentAccessToken();
    return token && token->Permissions.Contains(ISocialNetwork::FriendsPermission);
}

void FacebookFriends::ReaskForPermissions(Delegate<void(bool)> onDone) {
    GameEngine::GetService<FacebookManager>()->ReaskForPermissions(std::move(onDone));
}

void FacebookFriends::GetFriendsInfo(Delegate<void(bool)> onDone) {
    pendingLoad.Stop();
    pendingLoad = Start(Load(std::move(onDone)));
}

Routine FacebookFriends::Load(Delegate<void(bool)> onDone) {
    const Ref<ISocialNetwork> network = GameEngine::GetService<ISocialNetwork>();
    if (network->IsLoggedIn() && !HasFriendsPermission()) {
        GameEngine::LogEntry("Do not have permission to request user friends");
        co_return onDone(false);
    }

    List<std::string> friendFbIds;
    std::string path = "me/friends?fields=id";
    for (bool hasMore = network->IsLoggedIn(); hasMore;) {
        Answer<ISocialNetwork::GraphAnswer> answer;
        network->Get(path, answer);
        co_await answer;
        const auto page = ReadGraphRecord<FacebookFriendsInfo>(answer.value.RawResult);
        if (!page.data) {
            GameEngine::LogEntry("Unable to parse data from Friends request.");
            co_return onDone(false);
        }
        for (const FacebookFriendsInfo::DataEntry& entry : *page.data) friendFbIds.Add(entry.id);
        hasMore = !page.paging.next.empty();
        path = "me/friends?fields=id&after=" + page.paging.cursors.after;
    }

    auto players = GetFriendInfoService(friendFbIds, {.hasSpinner = false});
    co_await players;
    if (players) Take(*players.Reply());
    onDone(bool(players));
}

// Stores the friends and clan members. If a player is in both lists, his record in the list of friends is used.
void FacebookFriends::Take(const GetFriendsInfoServiceResponse& reply) {
    friendInfo.Clear();
    for (const auto* list : {&reply.facebookFriendInfoList, &reply.clanFriendInfoList})
        for (const Ptr<FriendInfo>& one : *list)
            if (one && one->PlayerId != CorvaneEngine::PlayerId() && !friendInfo.Contains(one->PlayerId))
                friendInfo.Set(one->PlayerId, one);

    if (auto* holidays = GameEngine::FindService<IHolidayGifts>()) {
        GameEngine::LogEntry("Holiday Gift Last Sent Time : {0}", reply.lastHolidayGiftSentTime);
        holidays->SetLastHolidayGiftSentTime(reply.lastHolidayGiftSentTime);
    }
}

}
