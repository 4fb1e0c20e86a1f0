#pragma once
#include "backend/slots/SlotSession.h"
#include "game/GameModeEnum.h"

namespace Com::Velquor::Server {

// What a machine's meters gather for chips lies under its title and this.
constexpr const char* OfChips = "Chips";

inline bool IsForChips(const SlotSession& session) { return session.lobbyType == NameOf(Corvane::LobbyTypeEnum::CIVT); }

// When the tournament ends in which the player has last spun for chips. From then on an unfinished round of it is not offered again.
struct ChipsDeadline {
    bool HasPassed(std::int64_t now) const { return Time > 0 && now >= Time; }

    std::int64_t Time = 0;

    FIELDS(ChipsDeadline, void, Time)
};

}
