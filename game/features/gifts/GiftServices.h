#pragma once
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include "game/data/gateway/BackendService.h"
#include "game/features/gifts/GiftRecords.h"

namespace Com::Velquor::Corvane {

// Ids as the one field that these calls take them in; "null" for none.
struct GiftIds : ServiceField {
    GiftIds(const List<std::string>& ids) : ServiceField(ids.IsEmpty() ? "null" : Text::Join(ids, "&")) {}
};

// Sends these players a gift of that GiftType, and of this amount or one that the backend chooses.
constexpr BackendService<BaseServiceResponse, GiftIds, std::string, std::int64_t> SendGiftService{"giftService", "sendGifts"};
constexpr BackendService<BaseServiceResponse, GiftIds, std::string> SendRandomGiftService{"giftService", "sendRandomGifts"};
// The players behind these ids of the social network, and the clan mates.
constexpr BackendService<GetFriendsInfoServiceResponse, GiftIds> GetFriendInfoService{"giftService", "getFriendsInfo"};

DateTime EligibleForGiftAt(const FriendInfo& friendInfo);
bool CanSendGift(const FriendInfo& friendInfo);

}
