#pragma once
#include "backend/Call.h"
#include "backend/ServiceMethod.h"
#include "engine/core/Enum.h"

namespace Com::Velquor::Server {

class Spin;

// What a task may ask of play at the machines.
ENUM(PlayGoal, None, NumberOfSpins, Bet, CoinsWon, WinningSpins, NiceWin, BigWin, FiveOfAKind, SymbolCount, WildSymbolCount,
     TriggerFreeGame, FreeSpins, JackpotHit, LandSymbols, WinsInARow, DifferentMachines)

// How far one booked spin or purchase, or a taken offer, takes a task. Play for an invitational's chips counts nothing.
class PlayTally {
public:
    PlayTally(Call&, const Spin&);
    // Coins that a machine pays apart from its spins.
    PlayTally(Call& call, std::string title, std::int64_t coins) : call(call), title(std::move(title)), coins(coins) {}

    std::int64_t Count(PlayGoal goal) const;
    // Throws for a name that is no goal. The symbols are those that must land.
    std::int64_t Count(std::string_view goal, const List<std::string>& symbolIds = {}) const;
    // True at the machine of that title or of that name in CasinoGamesEnum; an empty one stands for any machine.
    bool IsAt(std::string_view game) const;
    const std::string& Title() const { return title; }
    // A paid spin that has neither won anything nor started a feature, which may yet do so.
    bool IsMiss() const;

private:
    bool IsAtLeast(const char* winSize) const;
    std::int64_t CountInWins(PlayGoal goal) const;
    std::int64_t CountLanded(const List<std::string>& symbolIds) const;

    Call& call;
    const Spin* spin = nullptr; // of one that counts
    std::string title;
    std::int64_t coins = 0;
};

// Hears all play at the machines.
struct PlayHook : Registered<PlayHook> {
    using Count = void (*)(Call&, const PlayTally&);
    explicit PlayHook(Count count) : count(count) {}
    Count count;
};

}
