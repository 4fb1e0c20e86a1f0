#pragma once
#include "backend/Call.h"

// Only a device that knows how a round stands may play it on or end it: the one that took the latest turn, and those that were told of the
// round since. The player's turns are counted for each kind of game, such as his machines.
namespace Com::Velquor::Server {

enum class Turn {
    Enter, // opens a machine or a table, or gives a round up: a round that waits ends
    Bet,   // begins a round, so none may wait
    GoOn   // with the round that waits
};

// Counts a turn of the calling device, or refuses it by this rule. `game` is the kind.
void TakeTurn(Call& call, std::string_view game, Turn turn, bool isRoundWaiting);
std::int64_t TurnsTaken(Player& player, std::string_view game);

// Notes that the calling device has been told of the round that waits.
void TellOfRound(Player& player, std::string_view game);

}
