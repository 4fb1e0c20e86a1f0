#pragma once
#include "backend/slots/Spin.h"

// The prizes that a machine shows on a wheel, or under tiles that the player picks. The backend decides them, and the client only shows
// them.
namespace Com::Velquor::Server::Prizes {

// Turns a wheel for each name in `names`, which are separated by spaces: picks one of the wedges with that name at random, adds its prize
// to the step, and writes the wedge into the record. If a wedge can multiply the wins or set fields, call this before the reels turn:
// later, that has no effect.
void TurnWheels(Spin& spin, std::string names);

// What a symbol that carries money is worth. If it wins a jackpot, `value` is only the coins that the jackpot starts with. If bets add to
// the jackpot, don't pay `value`, but call `Spin::WinJackpot`, which also pays what they have added.
struct Cash {
    std::int64_t value = 0;
    std::string prize; // the name of the prize or jackpot; empty for a plain amount
};
// Chooses the value of a symbol that carries money: `wanted`, which is a multiple of the bet or the name of a prize, or else a random one
// of `rules.values`.
Cash DrawCash(const Spin& spin, const CashRules& rules, JsonValue wanted = {});

// For machines where the player turns tiles over until he has found enough of one jackpot, which he then wins. Writes into the record what
// the tiles show, in the order in which he turns them over, so that the last one wins the step's jackpot.
void DealPick(Spin& spin);

// For machines that sell a free game for each level of the side bet: plays the bought game at the level that the player has bought, even if
// the request names another one for his spins. Call it in the hook `prepare`.
void SellSideBet(Spin& spin);
// When the wins are known (hook `settle`): counts the free game's `symbol`s in a meter. Whenever there are `full` of them, the meter starts
// again and adds `spins` free spins. Returns how many are in the meter afterwards.
int CollectForSpins(Spin& spin, std::string_view symbol, int full, int spins);

}
