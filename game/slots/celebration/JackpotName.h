#pragma once

#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;
struct SlotsProgressivesDataVO;

// "GRAND JACKPOT", or "WITH THE GRAND JACKPOT" where the spin has won more than that.
std::string CallOut(const SlotsProgressivesDataVO& jackpot, bool isAll);
// The same for the one that the reply names. Without a name there is only "WITH THE JACKPOT".
std::string NameOfWonJackpot(const BaseSlotsMachineView& machine);

}
