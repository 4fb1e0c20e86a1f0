#pragma once
#include "engine/core/Enlisted.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A feature in which another server than the gateway gives or takes the player's coins. `isPaying` must return true from the moment when
// that server may have changed his balance until the client has changed it, too. Meanwhile the client neither compares his balance with the
// one in the gateway's replies nor takes that over.
struct OutsidePayer : Enlisted<OutsidePayer> {
    explicit OutsidePayer(bool (*isPaying)()) : isPaying(isPaying) {}

    static bool IsAnyPaying() {
        return All().Any([](const OutsidePayer* payer) { return payer->isPaying(); });
    }

    bool (*isPaying)();
};

}
