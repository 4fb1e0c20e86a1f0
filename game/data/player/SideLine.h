#pragma once
#include "engine/core/Enlisted.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A server of its own that pays the player as well. What it is paying at this moment is in the backend's balance, and not yet in his.
struct SideLine : Enlisted<SideLine> {
    explicit SideLine(bool (*isPaying)()) : isPaying(isPaying) {}

    static bool IsAnyPaying() {
        return All().Any([](const SideLine* line) { return line->isPaying(); });
    }

    bool (*isPaying)();
};

}
