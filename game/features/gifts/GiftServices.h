#pragma once
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include "game/data/gateway/BackendService.h"
#include "game/features/gifts/GiftRecords.h"

namespace Com::Velquor::Corvane {

// A field with several ids, joined by "&"; "null" if there are none.
struct GiftIds : ServiceField {
    GiftIds(const List<std::string>& ids) : ServiceField(ids.IsEmpty() ? "null" : Text::Join(ids, "&")) {}
};

// Services that send a gift to several players. After the players' ids comes the `GiftType`, then the amount. `SendRandomGiftService` has
// no amount, as the backend chooses it.
constexpr BackendService<BaseServiceResponse, GiftIds, std::string, std::int64_t> SendGiftService{"giftService", "sendGifts"};
constexpr BackendService<BaseServiceResponse, GiftIds, std::string> SendRandomGiftService{"giftService", "sendRandomGifts"};
// Fetches the players with these ids in the social network, and the members of the player's clan.
constexpr BackendService<GetFriendsInfoServiceResponse, GiftIds> GetFriendInfoService{"giftService", "getFriendsInfo"};

DateTime EligibleForGiftAt(const FriendInfo& friendInfo);
bool CanSendGift(const FriendInfo& friendInfo);

}
