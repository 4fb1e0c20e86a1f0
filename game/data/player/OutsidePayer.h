#pragma once
#include "engine/core/Enlisted.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A feature in which the player gets or loses coins without a call of the gateway, such as through another server. `isPaying` must return
// true from the moment when the server may have changed his balance until the client has changed it, too. A record from that time is
// neither compared with his balance nor replaces it.
struct OutsidePayer : Enlisted<OutsidePayer> {
    explicit OutsidePayer(bool (*isPaying)()) : isPaying(isPaying) {}

    static bool IsAnyPaying() {
        return All().Any([](const OutsidePayer* payer) { return payer->isPaying(); });
    }

    bool (*isPaying)();
};

}
