#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// The bet that the calling player usually makes, by which his tasks and prizes are sized; 0 before his first spin. It changes slowly: a
// single large bet hardly matters, and raising it for the sake of a prize would cost more than the prize.
std::int64_t UsualBet(Call& call);

// The usual bet, rounded down to 1,000, 2,500, 5,000, 10,000 and so on, but at least 1,000. It falls only when the usual bet has become
// much lower, so that a prize that the player was told of stays the same for some days.
std::int64_t UsualBetInSteps(Call& call);

// By how much gifts to this player are multiplied: 1 for small bets, and then rising with the square root of his usual bet. If it rose
// faster, gifts would outweigh all play of somebody who bets much but seldom.
std::int64_t GiftMultiplier(Call& call);
// The factor for a gift that the player has already been shown, at that time with the factor `told`. While the gift waits for him, the
// factor never falls below `told`, even if he now makes smaller bets.
std::int64_t GiftMultiplier(Call& call, std::int64_t told, bool isWaiting);

}
