#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

class Machine;
struct SlotSession;

// Makes sure that a newcomer soon sees what machines can do: three of his early spins bring a nice, a big and a mega win, and each of his
// first machines brings its feature. Call it before a paid spin of the base game. If he bets far more than before, he gets only a plain
// win, so that he can't profit from knowing which spins these are.
void LendBeginnersLuck(Call& call, const Machine& machine, SlotSession& session, std::int64_t bet);

}
