#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

class Machine;
struct SlotSession;

// A newcomer's first spins leave to chance how much he wins, but not whether he sees what machines can do: one after the other they bring
// him a nice, a big and a mega win, and each of his first machines its feature. To be called before a paid spin of the base game. Who
// stakes far more on it than before gets a plain win, or it would pay to know when the others come.
void LendBeginnersLuck(Call& call, const Machine& machine, SlotSession& session, std::int64_t bet);

// For good, also if the request fails: for who has changed his game.
void EndBeginnersLuck(Call& call);

}
