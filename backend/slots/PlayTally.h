#pragma once
#include "backend/Call.h"
#include "engine/core/Enum.h"

namespace Com::Velquor::Server {

class Spin;

// What a task may ask of play at the machines.
ENUM(PlayGoal, None, NumberOfSpins, Bet, CoinsWon, WinningSpins, NiceWin, BigWin, FiveOfAKind, SymbolCount, WildSymbolCount,
     TriggerFreeGame, FreeSpins, JackpotHit)

// How far one booked spin or purchase takes a task, for the `answer` of a SpinHook. Play for an invitational's chips counts nothing.
class PlayTally {
public:
    PlayTally(Call& call, const Spin& spin) : call(call), spin(spin) {}

    std::int64_t Count(PlayGoal goal) const;
    // Throws for a name that is no goal.
    std::int64_t Count(std::string_view goal) const;
    // By its title or its name in CasinoGamesEnum; an empty one stands for any machine.
    bool IsAt(std::string_view game) const;

private:
    bool IsAtLeast(const char* winSize) const;
    std::int64_t CountInWins(PlayGoal goal) const;

    Call& call;
    const Spin& spin;
};

}
