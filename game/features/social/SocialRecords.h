#pragma once
#include "game/Corvane.h"

#include <cstdint>
#include <string>

// The made-up accounts for signing in, which both the client and the development backend know.
namespace Com::Velquor::Corvane::Backend {

// A made-up account. Its token consists of its id and a random part, without any signature.
struct StandInAccount {
    // Every device offers `SharedId`, so that players can meet on it. `TakenId` belongs to an experienced player from the start.
    static constexpr std::int64_t SharedId = 1001, TakenId = 1002;
    // The ids of the accounts' friends, who are bots.
    static constexpr std::int64_t FirstFriendId = 2001, FriendCount = 6;
    // Each device has an account of its own, with an id from here on.
    static constexpr std::int64_t FirstOwnId = 1'000'000;
    static constexpr const char* TokenPrefix = "stand-in.";

    std::string FirstName() const { return id == SharedId ? "Sam" : id == TakenId ? "Alex" : "Robin"; }
    std::string Email() const { return "player" + std::to_string(id) + "@corvane.example"; }
    // All tokens of this account begin with this.
    std::string TokenStart() const { return TokenPrefix + std::to_string(id) + "."; }
    bool IsFriend() const { return id >= FirstFriendId && id < FirstFriendId + FriendCount; }

    std::int64_t id = 0;
};

}
