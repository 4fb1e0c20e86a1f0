#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// Tells the level of the calling player's clan, which raises his login bonus; 0 without one.
struct ClanLevelHook : Registered<ClanLevelHook> {
    explicit ClanLevelHook(std::int64_t (*levelOf)(Call&)) : levelOf(levelOf) {}
    std::int64_t (*levelOf)(Call&);
};

}
