#pragma once
#include "backend/slots/Machine.h"

namespace Com::Velquor::Server {

// Measures what a machine pays by playing it spin after spin, with meters and other progress kept from spin to spin. A feature for which
// the player has collected enough is played at once. Outcomes that come too seldom are also tried in between, without changing that
// progress. The same machine always gives the same figures. The constructor throws if an outcome cannot be played.
struct Odds {
    struct Row {
        std::string name;
        double chance = 0;         // the chance that a paid spin brings this; 0 for a purchase
        double win = 0, error = 0; // the average win as a multiple of the price, and its standard error
        double spread = 0;         // the standard deviation of a single win
        // Three shares of all plays: `winning` of them win anything, `featured` win further spins, and `poor` win further spins and yet
        // less than the play cost.
        double winning = 0, featured = 0, poor = 0;
    };

    // Plays `spins` spins to measure the machine's odds. Outcomes and purchases that come fewer than `plays` times are also played by
    // themselves, until they reach that number, or a quarter of it if they are rare. `sideBet` is the level to play at, by default the
    // highest.
    Odds(const Machine& machine, int spins, int plays, std::optional<int> sideBet = {});
    double ReturnToPlayer() const { return Average(&Row::win); }
    double Error() const;
    // The standard deviation of what a single paid spin wins, including the features that it starts.
    double Spread() const;
    double WinningSpins() const { return Average(&Row::winning); }
    double FeatureChance() const { return Average(&Row::featured); }
    double PoorFeatures() const { return FeatureChance() > 0 ? Average(&Row::poor) / FeatureChance() : 0; }
    std::string ToText() const;

    List<Row> rows;

private:
    // The average of `figure` over paid spins.
    double Average(double Row::*figure) const;
};

}
