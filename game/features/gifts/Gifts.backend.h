#pragma once
#include "backend/Call.h"
#include "framework/core/economy/StorageItemSTO.h"

#include <optional>

namespace Com::Velquor::Server {

// What the gifts need to know of other features, each of which fills in its own.
struct GiftHook : Registered<GiftHook> {
    struct Set {
        // The players and bots behind these ids of the social network.
        List<std::string> (*socialFriends)(Call&, const List<std::string>& socialIds) = nullptr;
        List<std::string> (*clanMates)(Call&) = nullptr;
        // What the running holiday event lets friends send each other.
        std::optional<Pelmont::StorageItemSTO> (*holidayGift)(Call&) = nullptr;
    };
    explicit GiftHook(Set set) : set(set) {}

    Set set;
};

}
