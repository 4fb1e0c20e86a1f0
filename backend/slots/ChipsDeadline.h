#pragma once
#include "backend/slots/SlotSession.h"
#include "game/GameModeEnum.h"

namespace Com::Velquor::Server {

// Added to a machine's title to store what its meters hold in an invitational, where the player bets chips. The meters for coins are stored
// under the title alone.
constexpr const char* OfChips = "Chips";

inline bool IsForChips(const SlotSession& session) { return session.lobbyType == NameOf(Corvane::LobbyTypeEnum::CIVT); }

// The end of the tournament in which the player has last spun for chips. From then on, he can no longer resume an unfinished round for
// chips.
struct ChipsDeadline {
    bool HasPassed(std::int64_t now) const { return Time > 0 && now >= Time; }

    std::int64_t Time = 0;

    FIELDS(ChipsDeadline, void, Time)
};

}
