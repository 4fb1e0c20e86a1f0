#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Tells how often the lobby may interrupt the player. By default it may at any time.
struct LobbyPopupsSlice {
    bool IsNewcomer = false;            // the player hasn't played yet, and sees nothing but the games
    bool IsForPlay = false;             // in his first hour, nothing is sold to him or asked of him
    double MinutesOfPlayPerRequest = 0; // how many minutes of play lie between two popups that sell or ask something
    double SecondsToLookAround = 0;     // how long he sees his games before the first popup that isn't necessary

    FIELDS(LobbyPopupsSlice, void, IsNewcomer, IsForPlay, MinutesOfPlayPerRequest, SecondsToLookAround)
};

}
