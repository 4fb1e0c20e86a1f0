#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// What the calling player stakes on a spin as a rule, so that tasks and prizes fit him: 0 before his first spin. It follows him slowly. A
// single large bet hardly moves it, and to lift it for a prize would cost more than the prize.
std::int64_t UsualBet(Call& call);

// For a prize that is told beforehand, and should be a round one for some days: the highest of 1,000, 2,500, 5,000, 10,000 and so on that
// it has reached, and has not left far below since. At least the first.
std::int64_t UsualBetInSteps(Call& call);

// How many times a small player's gift is one for this player. It follows his bet slowly: if he bets much and seldom, gifts would else
// outweigh all play.
std::int64_t TimesGifts(Call& call);
// For a gift of which he was told that it is `told` times a small player's. While it waits it doesn't shrink: he is led to it when he runs
// out of coins, and has bet less and less by then.
std::int64_t TimesGifts(Call& call, std::int64_t told, bool isWaiting);

}
