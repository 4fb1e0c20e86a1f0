#pragma once
#include "backend/Call.h"
#include "framework/core/economy/StorageItemSTO.h"

#include <optional>

namespace Com::Velquor::Server {

// What other features contribute to gifts. Each feature sets only its own function.
struct GiftHook : Registered<GiftHook> {
    struct Set {
        // Returns the players and bots with these ids in the social network.
        List<std::string> (*socialFriends)(Call&, const List<std::string>& socialIds) = nullptr;
        List<std::string> (*clanMates)(Call&) = nullptr;
        // The item that friends can send each other during the running holiday event.
        std::optional<Pelmont::StorageItemSTO> (*holidayGift)(Call&) = nullptr;
    };
    explicit GiftHook(Set set) : set(set) {}

    Set set;
};

}
