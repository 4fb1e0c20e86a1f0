#pragma once
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// Changes the text of the free game's plate "freeHint", once there is no more of what it has promised.
void TellFreeHint(const BaseSlotsMachineView& machine, std::string_view textId);

}
