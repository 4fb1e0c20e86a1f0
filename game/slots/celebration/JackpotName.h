#pragma once

#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// The jackpots of all bets, in the order of their table.
PoolRows JackpotsOf(const BaseSlotsMachineView& machine);
// "GRAND JACKPOT", or "WITH THE GRAND JACKPOT" where the spin has won more than that. Two are the "MINI + MAJOR JACKPOT".
std::string CallOut(const PoolRows& jackpots, bool isAll);
// The same for the jackpot that the reply names, as a part of the sum that is told. Without a name there is only "WITH THE JACKPOT".
std::string NameOfWonJackpot(const BaseSlotsMachineView& machine, std::int64_t told);
// What is called out as its symbols light up: "6 CROWNS JACKPOT!", and "JACKPOT!" for one without a name.
std::string CallOfWonJackpot(const BaseSlotsMachineView& machine);

}
