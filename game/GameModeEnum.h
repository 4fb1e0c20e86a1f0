#pragma once
#include "engine/core/Enum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The part of the game in which the player is: the usual lobby and its machines, or those for high rollers, an invitational tournament,
// battles or team tournaments.
ENUM(GameMode, None, Standard, HighRoller, Invitational, Battle, TeamMiniTournaments)

// The game modes under the names that the backend uses.
ENUM(LobbyTypeEnum, Unknown, Lobby, HRR, Battle, CIVT, TEAM_MT)

namespace LobbyTypeEnumHelpers {

constexpr LobbyTypeEnum ToLobbyTypeEnum(GameMode mode) {
    switch (mode) {
    case GameMode::Standard: return LobbyTypeEnum::Lobby;
    case GameMode::HighRoller: return LobbyTypeEnum::HRR;
    case GameMode::Invitational: return LobbyTypeEnum::CIVT;
    case GameMode::Battle: return LobbyTypeEnum::Battle;
    case GameMode::TeamMiniTournaments: return LobbyTypeEnum::TEAM_MT;
    default: return LobbyTypeEnum::Unknown;
    }
}

}

}
