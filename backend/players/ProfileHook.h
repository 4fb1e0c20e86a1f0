#pragma once
#include "backend/Call.h"
#include "game/data/player/PlayerServiceResponse.h"

namespace Com::Velquor::Server {

// Fills a feature's part of a player's profile. The Call is that of the player or bot whose profile it is.
struct ProfileHook : Registered<ProfileHook> {
    using Fill = void (*)(Call&, Corvane::LoadPlayerProfileServiceResponse&);
    explicit ProfileHook(Fill fill) : fill(fill) {}

    Fill fill;
};

}
