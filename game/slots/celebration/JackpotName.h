#pragma once

#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// The machine's jackpots at all bets, in the order of the table of progressives.
PoolRows JackpotsOf(const BaseSlotsMachineView& machine);
// With `isAll`, for a spin that has won nothing else: "GRAND JACKPOT", or "MINI + MAJOR JACKPOT" for two. Otherwise "WITH THE GRAND
// JACKPOT".
std::string CallOut(const PoolRows& jackpots, bool isAll);
// The same text for the jackpot that the spin has won. `told` is the whole sum that the message shows. For a jackpot without a name the
// text is "WITH THE JACKPOT", or empty if it is the whole sum.
std::string NameOfWonJackpot(const BaseSlotsMachineView& machine, std::int64_t told);
// The text that is shown while the jackpot's symbols light up: "6 CROWNS JACKPOT!", or "JACKPOT!" for a jackpot without a name.
std::string CallOfWonJackpot(const BaseSlotsMachineView& machine);

}
