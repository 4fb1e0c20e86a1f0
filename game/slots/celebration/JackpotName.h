#pragma once

#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// "GRAND JACKPOT", or "WITH THE GRAND JACKPOT" where the spin has won more than that. Two are the "MINI + MAJOR JACKPOT".
std::string CallOut(const PoolRows& jackpots, bool isAll);
// The same for the one that the reply names. Without a name there is only "WITH THE JACKPOT".
std::string NameOfWonJackpot(const BaseSlotsMachineView& machine);

}
