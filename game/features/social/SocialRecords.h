#pragma once
#include "game/Corvane.h"

#include <cstdint>
#include <string>

// What the stand-ins for the two sign-ins and the development backend agree on.
namespace Com::Velquor::Corvane::Backend {

// A made-up account. Its token is its id and a nonce, signed by nobody.
struct StandInAccount {
    // One account is the same on every installation, and one belongs to a seasoned player from the start.
    static constexpr std::int64_t SharedId = 1001, TakenId = 1002;
    // The accounts of the friends, who are bots.
    static constexpr std::int64_t FirstFriendId = 2001, FriendCount = 6;
    // From here on each installation has an account of its own.
    static constexpr std::int64_t FirstOwnId = 1'000'000;
    static constexpr const char* TokenPrefix = "stand-in.";

    std::string FirstName() const { return id == SharedId ? "Sam" : id == TakenId ? "Alex" : "Robin"; }
    std::string Email() const { return "player" + std::to_string(id) + "@corvane.example"; }
    // What each of its tokens begins with.
    std::string TokenStart() const { return TokenPrefix + std::to_string(id) + "."; }
    bool IsFriend() const { return id >= FirstFriendId && id < FirstFriendId + FriendCount; }

    std::int64_t id = 0;
};

}
