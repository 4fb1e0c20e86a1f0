#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Part of the player's payload: how often the lobby may interrupt him until he next goes to a machine, and how long he sees his games
// first. His first hour is for play; after that, what sells or asks something of him comes once in so many minutes at the machines.
struct LobbyPopupsShare {
    int MostPopupsPerVisit = 1000;
    double SecondsToLookAround = 0;
    bool IsForPlay = false;
    double MinutesOfPlayPerRequest = 0;

    FIELDS(LobbyPopupsShare, void, MostPopupsPerVisit, SecondsToLookAround, IsForPlay, MinutesOfPlayPerRequest)
};

}
