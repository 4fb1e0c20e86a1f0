#pragma once
#include "engine/core/Enum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The kind of play the player is in.
ENUM(GameMode, None, Standard, HighRoller, Invitational, Battle, TeamMiniTournaments)

// A game mode as the backend calls it.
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
