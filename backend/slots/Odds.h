#pragma once
#include "backend/slots/Machine.h"

namespace Com::Velquor::Server {

// What a machine pays, measured by playing it spin after spin, with all that it keeps of the player in between. He plays at once what he
// has collected for. What comes too seldom to judge by is also tried aside, from where a spin has left him. The same machine always gives
// the same figures. Throws for an outcome that cannot be played.
struct Odds {
    struct Row {
        std::string name;
        double chance = 0;         // 0 for a purchase
        double win = 0, error = 0; // on average, for each coin that it cost, and the standard error of that
        double spread = 0;         // the standard deviation of a single win
        // How many of its plays win anything, how many go on for more than one spin, and how many of these win less than they cost.
        double winning = 0, featured = 0, poor = 0;
    };

    // Each outcome and purchase is played `plays` times at least, a rare one a quarter of that. The side bet is the highest unless one is
    // given.
    Odds(const Machine& machine, int spins, int plays, std::optional<int> sideBet = {});
    double ReturnToPlayer() const { return Average(&Row::win); }
    double Error() const;
    // The spread of a single paid spin, with all that follows from it.
    double Spread() const;
    double WinningSpins() const { return Average(&Row::winning); }
    double FeatureChance() const { return Average(&Row::featured); }
    double PoorFeatures() const { return FeatureChance() > 0 ? Average(&Row::poor) / FeatureChance() : 0; }
    std::string ToText() const;

    List<Row> rows;

private:
    // The average of that figure over paid spins.
    double Average(double Row::*figure) const;
};

}
