#pragma once

namespace Com::Velquor::Server {

// Adds a benchmark for each cooked machine. It plays thousands of spins and reports the odds, such as what part of the bets players get
// back.
void RegisterMachineOdds();

}
