#pragma once
#include "backend/Call.h"
#include "backend/ServiceMethod.h"
#include "engine/core/Enum.h"

namespace Com::Velquor::Server {

class Spin;

// What a player's task, such as a quest's, can count at the machines.
ENUM(PlayGoal, None, NumberOfSpins, Bet, CoinsWon, WinningSpins, NiceWin, BigWin, FiveOfAKind, SymbolCount, WildSymbolCount,
     TriggerFreeGame, FreeSpins, JackpotHit, LandSymbols, WinsInARow, DifferentMachines)

// What one spin or purchase at a machine adds to the player's tasks, such as those of quests. There is also a tally when he takes the coins
// that a feature offers him (`RoundState::offers`). If he plays for the chips of a tournament, nothing counts.
class PlayTally {
public:
    PlayTally(Call&, const Spin&);
    // For the coins of an offer that the player has accepted at a machine. They are paid apart from a spin.
    PlayTally(Call& call, std::string title, std::int64_t coins) : call(call), title(std::move(title)), coins(coins) {}

    std::int64_t Count(PlayGoal goal) const;
    // How much this play adds to the goal of that name. Throws if there is no such PlayGoal. `symbolIds` are the symbols that `LandSymbols`
    // counts.
    std::int64_t Count(std::string_view goal, const List<std::string>& symbolIds = {}) const;
    // Whether this was played at `game`, which is a machine's title or its name in CasinoGamesEnum. An empty text stands for any machine.
    bool IsAt(std::string_view game) const;
    const std::string& Title() const { return title; }
    // Whether this was a paid spin that has won nothing and started no feature.
    bool IsMiss() const;

private:
    bool IsAtLeast(const char* winSize) const;
    std::int64_t CountInWins(PlayGoal goal) const;
    std::int64_t CountLanded(const List<std::string>& symbolIds) const;

    Call& call;
    const Spin* spin = nullptr; // null if the player has taken the coins of an offer, or has spun for chips
    std::string title;
    std::int64_t coins = 0;
};

// Called for every booked spin and purchase, and when the player accepts the coins that a machine offers him.
struct PlayHook : Registered<PlayHook> {
    using Count = void (*)(Call&, const PlayTally&);
    explicit PlayHook(Count count) : count(count) {}
    Count count;
};

}
