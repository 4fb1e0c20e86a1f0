#pragma once

#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// "GRAND JACKPOT", or "WITH THE GRAND JACKPOT" where the spin has won more than that. Without a name there is only "WITH THE JACKPOT".
std::string NameOfWonJackpot(const BaseSlotsMachineView& machine);

}
