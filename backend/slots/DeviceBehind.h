#pragma once
#include "backend/Call.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"

namespace Com::Velquor::Server {

// For what only a client asks that has missed what another device of the player has done since. It tells him so and starts again.
[[noreturn]] inline void RefuseDeviceBehind(const std::string& reason) {
    throw Refusal(Corvane::Backend::ServicesErrorCodes::SLOTS_SPIN_USING_MULTIPLE_DEVICE, reason);
}

}
