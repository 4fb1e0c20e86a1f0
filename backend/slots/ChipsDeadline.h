#pragma once
#include "backend/slots/SlotSession.h"
#include "game/GameModeEnum.h"

namespace Com::Velquor::Server {

// In an invitational, the player bets chips instead of coins. The meters that he fills with chips are stored under the machine's title with
// this ending, apart from those for coins.
constexpr const char* OfChips = "Chips";

inline bool IsForChips(const SlotSession& session) { return session.lobbyType == NameOf(Corvane::LobbyTypeEnum::CIVT); }

// When the tournament ends in which the player has last spun for chips. After that, he can no longer resume an unfinished round of it.
struct ChipsDeadline {
    bool HasPassed(std::int64_t now) const { return Time > 0 && now >= Time; }

    std::int64_t Time = 0;

    FIELDS(ChipsDeadline, void, Time)
};

}
