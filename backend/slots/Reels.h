#pragma once
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server {

// Gives the spin its windows, finds stops of the reels that show what its step asks for, and awards the wins. `shownBy` has the record's
// fields that change what the reels show. If the step wins less than `least` coins, finds other stops that win about that much. Logs an
// error if the strips cannot show the step.
void TurnReels(Spin& spin, const JsonValue& shownBy, std::int64_t least = 0);

// Writes into the record where the reels have stopped, what they show, and what that wins.
void DescribeWindows(Spin& spin);

}
