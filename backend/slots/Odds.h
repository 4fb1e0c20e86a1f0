#pragma once
#include "backend/slots/Machine.h"

namespace Com::Velquor::Server {

// What a machine pays, measured by playing each outcome of the base game and each purchase to its end. The same machine always gives the
// same figures. Throws for an outcome that cannot be played.
struct Odds {
    struct Row {
        std::string name;
        double chance = 0; // 0 for a purchase
        double win = 0;    // on average, for each coin that it cost
    };

    // Common outcomes are played `plays` times, rare ones less often. The side bet is the highest unless one is given.
    Odds(const Machine& machine, int plays, std::optional<int> sideBet = {});
    double ReturnToPlayer() const;
    std::string ToText() const;

    List<Row> rows;
};

}
