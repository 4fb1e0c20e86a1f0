#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Part of the player's payload: how often the lobby may interrupt him until he next goes to a machine, and how long he sees his games
// first. What asks something of him has limits of its own, when he has just started the game and when he comes from a machine.
struct LobbyPopupsShare {
    int MostPopupsPerVisit = 1000;
    double SecondsToLookAround = 0;
    int MostRequestsAtStart = 1000, MostRequestsAfterPlay = 1000;

    FIELDS(LobbyPopupsShare, void, MostPopupsPerVisit, SecondsToLookAround, MostRequestsAtStart, MostRequestsAfterPlay)
};

}
