#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Part of the player's payload: how often the lobby may interrupt him until he next goes to a machine, and how long he sees his games
// first.
struct LobbyPopupsShare {
    int MostPopupsPerVisit = 1000;
    double SecondsToLookAround = 0;

    FIELDS(LobbyPopupsShare, void, MostPopupsPerVisit, SecondsToLookAround)
};

}
