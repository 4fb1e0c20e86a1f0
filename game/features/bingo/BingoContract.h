#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor::Corvane {

struct BingoEvents {
    static constexpr const char* OnNewNumberDropped = "BingoEvent.OnNewNumberDropped";
    static constexpr const char* OnRoundStarted = "BingoEvent.OnRoundStarted";
    static constexpr const char* OnRoundEnded = "BingoEvent.OnRoundEnded";
    static constexpr const char* OnCardWon = "BingoEvent.OnCardWon";
};

// Bingo, which the player plays along with his spins: his bets make numbers drop, and those on his card are marked.
class IBingo : public virtual IGameService {
public:
    // The numbers that have dropped in this round so far, such as "5,17".
    virtual std::optional<std::string> DroppedNumbers() const = 0;
    // The id of the player's round for analytics; nothing while no round is running.
    virtual std::optional<std::string> AnalyticsId() const = 0;
};

}
