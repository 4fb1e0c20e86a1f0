#pragma once
#include "backend/Call.h"
#include "backend/Registered.h"
#include "game/lobby/whatsnew/WhatsNewTO.h"

namespace Com::Velquor::Server {

// What a feature has to announce by its schedule. Empty when there is nothing. An `Id` is told to each player once.
struct Announcement : Registered<Announcement> {
    using Make = Ptr<Corvane::Backend::WhatsNewTO> (*)(Call&);

    explicit Announcement(Make make) : make(make) {}

    // Newcomers have enough to discover.
    static constexpr int LowestLevel = 10;

    Make make;
};

}
