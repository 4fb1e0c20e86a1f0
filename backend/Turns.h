#pragma once
#include "backend/Call.h"

// If a player has several devices, he can continue or end an unfinished round only on a device that knows how the round stands. That is the
// device that has played last, or one that has been told of the round since. Each kind of game, such as the slot machines, has turns of its
// own.
namespace Com::Velquor::Server {

enum class Turn {
    Enter, // ends the unfinished round, if there is one, such as when the player opens a machine or a table
    Bet,   // begins a round, so none may be unfinished
    GoOn   // continues the unfinished round
};

// Call this when the player opens a game, begins a round or goes on with one (`Turn`). Refuses to begin a round while another is
// unfinished, and to continue or end a round that this device hasn't been told of. `game` names the kind of game, and `isRoundWaiting` says
// whether a round of it is unfinished.
void TakeTurn(Call& call, std::string_view game, Turn turn, bool isRoundWaiting);
std::int64_t TurnsTaken(Player& player, std::string_view game);

// Remembers that the calling device now knows how the unfinished round stands, so that the player may continue or end the round there.
void TellOfRound(Player& player, std::string_view game);

}
