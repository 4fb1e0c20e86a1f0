#pragma once
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// What the free game's plate "freeHint" says from now on, once there is no more of what it has promised.
void TellFreeHint(const BaseSlotsMachineView& machine, std::string_view textId);

}
