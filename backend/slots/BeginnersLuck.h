#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

class Machine;
struct SlotSession;

// A newcomer's first spins leave to chance how much he wins, but not whether he sees what machines can do: one after the other they bring
// him a nice, a big and a mega win, and each of his first machines its feature. Call it before a paid spin of the base game. If he stakes
// far more than before he gets a plain win, or it would pay to know when the others come.
void LendBeginnersLuck(Call& call, const Machine& machine, SlotSession& session, std::int64_t bet);

}
