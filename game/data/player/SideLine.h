#pragma once
#include "engine/core/Enlisted.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A way by which the player's coins come or go without a call of the gateway, such as a server of its own. `isPaying` is true from the
// moment that the backend may book them until the client has booked them too: a record from in between must neither be compared with his
// balance nor replace it.
struct SideLine : Enlisted<SideLine> {
    explicit SideLine(bool (*isPaying)()) : isPaying(isPaying) {}

    static bool IsAnyPaying() {
        return All().Any([](const SideLine* line) { return line->isPaying(); });
    }

    bool (*isPaying)();
};

}
