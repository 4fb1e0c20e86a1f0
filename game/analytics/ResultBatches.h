#pragma once
#include "game/analytics/AnalyticsRecords.h"

namespace Com::Velquor::Corvane {

// Several spins in a row under the same circumstances, added up for one event.
struct SpinResultAnalyticsTO {
    // Whether these spins and `other` can be reported in the same event.
    bool HasContextOf(const SpinResultAnalyticsTO& other) const;
    // Adds the number, bets, wins and extra parameters of earlier spins of the same game to this record.
    void Absorb(const SpinResultAnalyticsTO& earlier);
    std::int64_t TotalWin() const;
    std::string ToString() const;

    // The bets, wins and extra parameters are those of all spins together. The other values are those of the latest spin.
    FinishedSpin Spins;
    int NoOfSpin = 1;
    std::string JackpotType;
    bool IsFirstSpin = false;
    std::string LobbyTag;
};

// One round of blackjack. Several rounds are reported in one event.
struct BlackjackAnalyticsTO {
    std::int64_t Bet = 0, Win = 0;
    std::string DealerHand, PlayerHands;
};

}
