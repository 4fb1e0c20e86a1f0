#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// Returns a name that a client has chosen for all players to see. Refuses it if it is too long.
inline const std::string& ShownText(const std::string& chosen) {
    constexpr std::size_t Longest = 500;
    if (chosen.size() > Longest) throw Refusal("That is too long to be shown");
    return chosen;
}

}
