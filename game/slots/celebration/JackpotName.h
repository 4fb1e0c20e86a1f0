#pragma once

#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// All jackpots of the machine, in the order of the table of progressives. If it has others for each bet, returns those for all bets.
PoolRows JackpotsOf(const BaseSlotsMachineView& machine);
// The words for these jackpots: "GRAND JACKPOT", or "MINI + MAJOR JACKPOT" for two. If the spin has also won something else (`isAll` is
// false), "WITH THE GRAND JACKPOT".
std::string CallOut(const PoolRows& jackpots, bool isAll);
// Returns what a message says about the jackpot that the spin has won. The message shows the sum `told`, and these words stand below it:
// those of `CallOut`, or "WITH THE JACKPOT" for a jackpot without a name. Empty if nothing needs to be said, as when a jackpot without a
// name is the whole sum.
std::string NameOfWonJackpot(const BaseSlotsMachineView& machine, std::int64_t told);
// The text that is shown while the jackpot's symbols light up: "6 CROWNS JACKPOT!", or "JACKPOT!" for a jackpot without a name.
std::string CallOfWonJackpot(const BaseSlotsMachineView& machine);

}
