#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// Returns the level of the calling player's clan, which raises his login bonus, or 0 if he has no clan.
struct ClanLevelHook : Registered<ClanLevelHook> {
    explicit ClanLevelHook(std::int64_t (*levelOf)(Call&)) : levelOf(levelOf) {}
    std::int64_t (*levelOf)(Call&);
};

}
