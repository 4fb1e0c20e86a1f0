#pragma once
#include "engine/core/Enlisted.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A way by which the player's coins come or go without a call of the gateway's, such as a server of its own. It says so from the moment
// that the backend may book them until he has them booked, too: no record in between can be held against his balance, or replace it.
struct SideLine : Enlisted<SideLine> {
    explicit SideLine(bool (*isPaying)()) : isPaying(isPaying) {}

    static bool IsAnyPaying() {
        return All().Any([](const SideLine* line) { return line->isPaying(); });
    }

    bool (*isPaying)();
};

}
