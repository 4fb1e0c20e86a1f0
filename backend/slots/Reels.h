#pragma once
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server {

// Gives the spin its windows, turns their reels to stops that show what its step asks for, and awards the wins. Logs an error if the strips
// can't show that. `least` is how many coins the spin should win at least, even if its step asks for less.
void TurnReels(Spin& spin, std::int64_t least = 0);

// Writes into the record where the reels have stopped, what they show, and what that wins.
void DescribeWindows(Spin& spin);

}
