#pragma once
#include "backend/slots/Spin.h"

// The prizes that a machine shows on a wheel or a board. Both are decided here, and only told by the client.
namespace Com::Velquor::Server::Prizes {

// For each name, draws one of its wedges, adds the prize to the step and names the wedge in the record. A hook may call it too; from
// `settle` on, a wedge can no longer multiply the wins or set fields.
void TurnWheels(Spin& spin, std::string names);

// What a money symbol is worth. A jackpot's name stands for its seed, and is paid like any other value.
struct Cash {
    std::int64_t value = 0;
    std::string prize; // its name; empty for a plain amount
};
// `wanted` is times the bet or a name; without it the weights decide.
Cash DrawCash(const Spin& spin, const CashRules& rules, JsonValue wanted = {});

// On a machine with a `pick`, tells the step's jackpot as tiles: the won tier matches with the last of them, and no other does.
void DealPick(Spin& spin);

// For a `prepare` hook: keeps the multiplier of the bought option as HyperBonusMultiplier. One of four settings lists the multipliers. The
// option decides, not the parameter, which the client could choose freely.
void SellMultiplier(Spin& spin);
// The multiplier that a purchase or its outcome has kept, else 1.
std::int64_t BoughtMultiplier(const Spin& spin);
// For a `settle` hook: multiplies the wins of a bought game by it.
void MultiplyBoughtWins(Spin& spin);
// For a `prepare` hook: each option is the free game of one side-bet level, whatever level the request names.
void SellSideBet(Spin& spin);
// For a `settle` hook: in the free game, each `full` meter of that symbol adds `spins`. Answers how many are in the meter then.
int CollectForSpins(Spin& spin, std::string_view symbol, int full, int spins);

}
