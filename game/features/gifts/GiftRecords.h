#pragma once
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/Corvane.h"

// Times in these records are milliseconds since the Unix epoch.
namespace Com::Velquor::Corvane::Backend {

struct GiftType {
    static constexpr const char* COINS = "coins";
    static constexpr const char* SCRATCHER = "scratcher";
    static constexpr const char* HOLIDAY_EVENT_ECONOMY_ITEM = "holidayEventEconomyItem";
};

// A player to whom this player may send gifts.
struct FriendInfo {
    std::string PlayerId;
    std::string FacebookId; // empty or "0" if he has none
    std::string PlayerCallSign, PlayerImage;
    std::int64_t LastGiftSendTime = 0;

    FIELDS(FriendInfo, void, PlayerId, FacebookId, PlayerCallSign, PlayerImage, LastGiftSendTime)
};

struct GetFriendsInfoServiceResponse : BaseServiceResponse {
    List<Ptr<FriendInfo>> facebookFriendInfoList, clanFriendInfoList;
    std::int64_t lastHolidayGiftSentTime = 0;

    FIELDS(GetFriendsInfoServiceResponse, BaseServiceResponse, facebookFriendInfoList, clanFriendInfoList, lastHolidayGiftSentTime)
};

}
