#pragma once

#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// "GRAND JACKPOT", or "WITH THE GRAND JACKPOT" where the spin has won more than that. Empty without a jackpot that has a name.
std::string NameOfWonJackpot(const BaseSlotsMachineView& machine);

}
