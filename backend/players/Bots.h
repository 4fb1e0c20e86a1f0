#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// One of the other players of the development backend.
struct Bot {
    std::string id, callSign, avatar;
    int level = 1, vipLevel = 0;
    double zeal = 0; // how much he plays, above 0 and up to 1: few are keen. For scores that stay in character.
};

// The cast that fills boards, clans and battles. It is the same in every run and in every feature, so the player meets familiar faces.
// What the bots do is up to each feature.
class Bots {
public:
    static constexpr int Count = 600;

    explicit Bots(const Call& call);

    Bot Numbered(int number) const; // from 0
    std::optional<Bot> Find(std::string_view id) const;
    // Draws so many different bots, and the same ones for the same occasion: "race 4711", "clan 3".
    List<Bot> Draw(int count, std::string_view occasion) const;

private:
    List<std::string> avatars;
};

// Acts as another player or as a bot, who gets all that a new player has when he is first needed. Nothing for an id of neither.
std::optional<Call> CallOf(BackendCore& core, const std::string& id);

}
