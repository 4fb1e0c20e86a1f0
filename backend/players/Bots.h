#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// A simulated player of the development backend.
struct Bot {
    std::string id, callSign, avatar;
    int level = 1, vipLevel = 0;
    double zeal = 0; // how much the bot plays, above 0 and up to 1, and for most bots low; features derive its scores from this
};

// The bots that fill leaderboards, clans and battles. They are the same in every run and every feature, so that the player meets them
// again. What they do is up to each feature.
class Bots {
public:
    static constexpr int Count = 600;

    explicit Bots(const Call& call);

    Bot Numbered(int number) const; // throws unless `number` is from 0 to `Count` - 1
    std::optional<Bot> Find(std::string_view id) const;
    // Draws `count` different bots, and always the same ones for the same occasion, such as "race 4711" or "clan 3".
    List<Bot> Draw(int count, std::string_view occasion) const;

private:
    List<std::string> avatars;
};

// A Call for another player or for a bot. A bot is created like a new player when it is first needed. Empty if the id belongs to neither.
std::optional<Call> CallOf(BackendCore& core, const std::string& id);

}
