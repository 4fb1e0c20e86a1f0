#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Part of the player's payload: how often the lobby may interrupt him. By default it shows whatever is due.
struct LobbyPopupsShare {
    bool IsNewcomer = false;            // he hasn't played yet, and sees nothing but his games
    bool IsForPlay = false;             // his first hour, in which nothing is sold to him or asked of him
    double MinutesOfPlayPerRequest = 0; // after that, how long he plays before the next such popup
    double SecondsToLookAround = 0;     // with his games, before the first popup that he can do without

    FIELDS(LobbyPopupsShare, void, IsNewcomer, IsForPlay, MinutesOfPlayPerRequest, SecondsToLookAround)
};

}
