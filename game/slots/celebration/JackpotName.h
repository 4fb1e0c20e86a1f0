#pragma once

#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// All jackpots of the machine at all bets, in the order of the configuration's table.
PoolRows JackpotsOf(const BaseSlotsMachineView& machine);
// The words for these jackpots: "GRAND JACKPOT", or "MINI + MAJOR JACKPOT" for two. If the spin has also won something else (`isAll` is
// false), "WITH THE GRAND JACKPOT".
std::string CallOut(const PoolRows& jackpots, bool isAll);
// Returns the words about the won jackpot that stand below the sum `told` in a message, such as "GRAND JACKPOT" or, if the sum also
// contains other wins, "WITH THE GRAND JACKPOT". Empty if nothing needs to be said, for example if a jackpot without a name is the whole
// sum.
std::string NameOfWonJackpot(const BaseSlotsMachineView& machine, std::int64_t told);
// The text that is shown while the jackpot's symbols light up: "6 CROWNS JACKPOT!", or "JACKPOT!" for a jackpot without a name.
std::string CallOfWonJackpot(const BaseSlotsMachineView& machine);

}
