#pragma once
#include "game/analytics/AnalyticsRecords.h"

namespace Com::Velquor::Corvane {

// Spins in a row that share their context, summed for one event.
struct SpinResultAnalyticsTO {
    // Whether the two may be reported together.
    bool HasContextOf(const SpinResultAnalyticsTO& other) const;
    // Makes the earlier spins part of this batch, which speaks for them wherever there is nothing to sum.
    void Absorb(const SpinResultAnalyticsTO& earlier);
    std::int64_t TotalWin() const;
    std::string ToString() const;

    // Its bets, wins and extra parameters are those of all spins; the rest is the latest one's.
    FinishedSpin Spins;
    int NoOfSpin = 1;
    std::string JackpotType;
    bool IsFirstSpin = false;
    std::string LobbyTag;
};

// One resolved round.
struct BlackjackAnalyticsTO {
    std::int64_t Bet = 0, Win = 0;
    std::string DealerHand, PlayerHands;
};

}
