#pragma once
#include "backend/Call.h"
#include "backend/Registered.h"
#include "game/lobby/whatsnew/WhatsNewTO.h"

namespace Com::Velquor::Server {

// A feature's news for the lobby, such as that a new album has begun. `make` returns null if there is nothing to tell. Each player sees
// news with the same `Id` only once.
struct Announcement : Registered<Announcement> {
    using Make = Ptr<Corvane::Backend::WhatsNewTO> (*)(Call&);

    explicit Announcement(Make make) : make(make) {}

    // Players below this level get no announcements, as newcomers have enough to discover.
    static constexpr int LowestLevel = 10;

    Make make;
};

}
