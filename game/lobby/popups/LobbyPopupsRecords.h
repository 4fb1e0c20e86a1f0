#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Part of the player's payload: how often the lobby may interrupt him until he next goes to a machine.
struct LobbyPopupsShare {
    int MostPopupsPerVisit = 1000;

    FIELDS(LobbyPopupsShare, void, MostPopupsPerVisit)
};

}
