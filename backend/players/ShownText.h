#pragma once
#include "backend/Call.h"
#include "framework/services/gateway/BaseServiceResponse.h"

namespace Com::Velquor::Server {

// A name that a client has chosen for all others to see. No honest one is so long.
inline const std::string& ShownText(const std::string& chosen) {
    constexpr std::size_t Longest = 500;
    if (chosen.size() > Longest) throw Refusal(Pelmont::BaseServiceErrorCodes::GENERAL_ERROR, "That is too long to be shown");
    return chosen;
}

}
