#pragma once
#include "game/Corvane.h"

#include <cstdint>
#include <string>

// Made-up accounts, with which the game can be tried without the real services. Both the client and the development backend know them.
namespace Com::Velquor::Corvane::Backend {

// A made-up account. Its token consists of its id and a random part, without any signature.
struct StandInAccount {
    // The sign-in dialog offers these two accounts on every device. With `SharedId`, the player can play as the same player on several
    // devices. `TakenId` already belongs to an experienced player.
    static constexpr std::int64_t SharedId = 1001, TakenId = 1002;
    // All accounts have the same friends, who are bots. Their ids begin with `FirstFriendId`.
    static constexpr std::int64_t FirstFriendId = 2001, FriendCount = 6;
    // Each device has an account of its own, with an id from here on.
    static constexpr std::int64_t FirstOwnId = 1'000'000;
    static constexpr const char* TokenPrefix = "stand-in.";

    std::string FirstName() const { return id == SharedId ? "Sam" : id == TakenId ? "Alex" : "Robin"; }
    std::string Email() const { return "player" + std::to_string(id) + "@corvane.example"; }
    std::string TokenStart() const { return TokenPrefix + std::to_string(id) + "."; }
    bool IsFriend() const { return id >= FirstFriendId && id < FirstFriendId + FriendCount; }

    std::int64_t id = 0;
};

}
